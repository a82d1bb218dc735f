/*
 * Checks the daily quest menu, its rows and the banner that shows progress. The fixture unlocks
 * the quests, sets the clock shortly before midnight and lets the manager deal them; Open then
 * loads the main scene and displays the menu. Two tests make their quests by hand instead and give
 * them straight to a row or a banner. Animations and coroutines move on only while a test waits,
 * so the lengths of the waits are part of what is checked. After each test TearDown wants an empty
 * list of errors.
 */
#include <gtest/gtest.h>

#include "live/DailyQuestItemController.h"
#include "live/DailyQuestMenuController.h"
#include "platform/base/DateTime.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Player.h"
#include "reveals/DailyQuestProgressItemController.h"
#include "support/RunFixture.h"
#include "table/run/GameController.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/tavern/VevozoAnimationController.h"

namespace {

struct QuestMenuTest : testing::Test, RunFixture {
  QuestMenuTest() {
    Records().hasGivenPrivacyConsent = true;
    Player().unlocks->dailyQuestsUnlocked = true;
    // Two minutes before midnight, so that the Wait(120) further down is sure to cross it.
    DateTime::SetTestTime(DateTime::Of(2026, 12, 23, 23, 58));
    // The update is a coroutine: without the wait the menu could open before the three quests are
    // dealt.
    Start(DailyQuestManager::Instance, DailyQuestManager::Instance->CoUpdateDailyQuests(true));
    Wait(3);
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  Ref<DailyQuestMenuController> Open() {
    Scenes::Load("MainScene");
    Wait(2);
    const Ref<DailyQuestMenuController> menu = Create<DailyQuestMenuController>("DailyQuestMenu");
    menu->Display();
    Wait(3);
    return menu;
  }
};

TEST_F(QuestMenuTest, AnotherQuestCostsGoldOnce) {
  Player().unlocks->pouchState->boostAmount = 250;
  Player().unlocks->pouchState->currentFill = 500;
  const Ref<DailyQuestMenuController> menu = Open();
  ASSERT_EQ(menu->dailyQuestItems.Count(), 3);
  const Ref<DailyQuestItemController> row = menu->dailyQuestItems[1];
  const Held<DailyQuestData> old = row->dailyQuestData;
  const Ref<Text> otherPrice = menu->dailyQuestItems[0]->rerollButtonText;
  const std::string bright = otherPrice->GetText();
  // The first pass clicks twice but pays once: 500 - 300 = 200. The second pass must change
  // nothing, and the chooser may not even come up, so it is asked for with an if.
  for (int press = 0; press < 2; ++press) {
    row->rerollButton->Click();
    row->rerollButton->Click();
    Wait(2);
    if (const auto chooser = FindComponent<CurrencySelectionMenuController>()) chooser->SelectCurrency(1);
    Wait(3);
    EXPECT_EQ(Player().unlocks->pouchState->currentFill, 200);
  }
  EXPECT_NE(otherPrice->GetText(), bright);  // it is pale now
  const Ref<MovieClip> vevozo = FindComponent<VevozoAnimationController>()->clip;
  EXPECT_EQ(vevozo->CurrentFrame(), vevozo->FrameOf("idle"));  // he was full, and slept
  const auto& quests = *Records().dailyQuests;
  // The new quest takes the place of the old one in the records, at index 1, and is the very one
  // the row shows.
  EXPECT_FALSE(quests.Contains(old));
  EXPECT_EQ(quests[1], row->dailyQuestData);
  EXPECT_TRUE(quests[1]->questRerolled);
  // At midnight the menu closes, unless he is asked how he pays; then what is over costs nothing.
  Player().unlocks->pouchState->currentFill = 500;
  // This row has not been rerolled yet. The pouch is back at 500, so that a charge after midnight
  // would be seen.
  menu->dailyQuestItems[2]->rerollButton->Click();
  Wait(120);
  ASSERT_TRUE(menu);
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(1);
  Wait(3);
  EXPECT_FALSE(menu);
  EXPECT_EQ(Player().unlocks->pouchState->currentFill, 500);
}

TEST_F(QuestMenuTest, TheButtonForAnotherOneCountsNothing) {
  const Ref<DailyQuestItemController> row = Open()->dailyQuestItems[0];
  for (const std::string& language : Localization::Languages()) {
    Localization::SetLanguage(language);
    // The caption is written by Setup, so it has to run again after each change of language.
    row->Setup(row->dailyQuestData, false);
    // Only what stands before the line break is looked at. Without a break, find gives npos and
    // substr takes the whole text.
    const std::string text = row->rerollButtonText->GetText(), caption = text.substr(0, text.find("<br>"));
    for (const char* const rest : {"#", "(", "（", ")", "）"})
      EXPECT_EQ(caption.find(rest), std::string::npos) << language << ": " << caption;
  }
}

TEST_F(QuestMenuTest, AQuickFingerClosesItWhileTheRowsCome) {
  Scenes::Load("MainScene");
  Wait(2);
  const Ref<DailyQuestMenuController> menu = Create<DailyQuestMenuController>("DailyQuestMenu");
  menu->Display();
  // The rows are there right after Display, before any waiting; it is their growing that takes
  // time.
  const Ref<DailyQuestItemController> row = menu->dailyQuestItems[0];
  // Closes in the middle of the rows' entrance. After 0.4 seconds more the row must still exist
  // but have no size, which shows that its entrance was stopped and not just hidden by the menu's
  // end.
  Wait(0.15f);
  menu->Close();
  Wait(0.4f);
  ASSERT_TRUE(row);
  EXPECT_LT(row->object->LocalScale().x, 0.01f);  // it doesn't come after all
  Wait(1);
  EXPECT_FALSE(menu);
}

TEST_F(QuestMenuTest, TheRunningGameIsCountedAhead) {
  Begin({.mode = GameMode::Mode::standard});
  // 100 are on record and 80 come from this run, but only 50 are missing to 150, so the row says
  // 100+50 and 100%. Without the running game it is 100/150, rounded to 67%.
  GameController::Instance->damageDealt = 80;
  const Held<DailyQuestData> quest = New<DailyQuestData>();
  quest->dailyQuestType = DailyQuestData::DailyQuestType::dealDamageAmount;
  quest->damageAmountNeeded = 150;
  quest->currentDamageAmount = 100;
  quest->gameModes = {GameMode::Mode::standard};
  quest->heroNames = {HeroName::Froggo};
  const Ref<DailyQuestItemController> row =
      Create<DailyQuestItemController>("DailyQuestItem", FindByTag("UICanvas"));
  row->Setup(quest, true);
  EXPECT_EQ(row->progressText->GetText(), "100+50/150 (100%)");
  row->Setup(quest, false);
  EXPECT_EQ(row->progressText->GetText(), "100/150 (67%)");
  // The run is played with another hero, so its damage doesn't count for this quest.
  quest->heroNames = {HeroName::Imp};
  row->Setup(quest, true);
  EXPECT_EQ(row->progressText->GetText(), "100/150 (67%)");
}

TEST_F(QuestMenuTest, TheBannerFillsAndGoes) {
  Scenes::Load("MainScene");
  Wait(2);
  const Held<DailyQuestData> before = New<DailyQuestData>(), after = New<DailyQuestData>();
  // 10 of 25 is 40%. The 30 sold afterwards are more than needed and must be shown as 25/25, not
  // as 120%.
  for (const auto& [quest, sold] : {std::pair(before, 10), std::pair(after, 30)}) {
    quest->dailyQuestType = DailyQuestData::DailyQuestType::sellCardsAmount;
    quest->cardsSoldAmountNeeded = 25;
    quest->currentCardsSoldAmount = sold;
  }
  const Ref<DailyQuestProgressItemController> banner =
      Create<DailyQuestProgressItemController>("DailyQuestProgressItem");
  banner->Display(before, after);
  EXPECT_EQ(banner->progressText->GetText(), "10/25 (40%)");
  Wait(2);
  EXPECT_EQ(banner->progressText->GetText(), "25/25 (100%)");
  EXPECT_TRUE(banner->IsDisplaying);
  // By 5.5 seconds after Display the banner has removed itself; nobody closes it here.
  Wait(3.5f);
  EXPECT_FALSE(banner);
}

}  // namespace
