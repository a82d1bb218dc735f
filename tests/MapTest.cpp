/*
 * Plays through the tutorial map, the closing tours and the menu hints by pressing buttons, then
 * compares screen objects and the saved tutorial data with what should have come of it. The map
 * tests write the chapter flags first and load the scene afterwards, while the others begin in the
 * main scene. Bubbles are reached through the one TutorialManager, whose current bubble is read
 * and tapped away. The waits matter: a check that comes too early sees an animation halfway.
 */
#include <gtest/gtest.h>

#include <set>

#include "heroes/HeroMenuController.h"
#include "mainmenu/MainController.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/HeroUnlockMenuController.h"
#include "reveals/ReturnRewardManager.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "support/RunFixture.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "tutorial/MenuHints.h"
#include "tutorial/Tours.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/map/MapChapterController.h"
#include "tutorial/map/MapController.h"

namespace {

TutorialData& Taught() { return *Records().tutorialData; }
// No bubble and a bubble without text both give an empty string, so comparing with "" is how the
// tests say that nothing is being told.
std::string Bubble() {
  const auto& bubble = TutorialManager::Instance->currentTutorialBubble;
  return bubble ? bubble->textMesh->GetText() : "";
}

struct MapTest : testing::Test, RunFixture {
  MapTest() { Records().hasGivenPrivacyConsent = true; }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  // Chapters below next are completed and available, next itself is only available, and later ones
  // are neither. With next = 3, chapters 0 to 2 are done, 3 is open and 4 is closed. The flags are
  // written before the scene loads, so that the map is built from them.
  void OpenMap(int next, float wait = 2) {
    for (const Held<TutorialChapterData>& chapter : Taught().tutorialChapterData) {
      chapter->isCompleted = chapter->index < next;
      chapter->isAvailable = chapter->index <= next;
    }
    Scenes::Load("MapScene");
    Wait(wait);
  }
  static MapChapterController& Chapter(int index) { return *FindComponent<MapController>()->chapters[index]; }
  // A share of the screen's height, so the tolerance of 0.05 in the tests means a twentieth of the
  // screen at whatever resolution.
  static float HeightOnScreen(int index) {
    return Screen::FromWorld(Chapter(index).Button->object->Position()).y / Screen::Size().y;
  }
  // The reference turns false when the reveal is gone, and that ends the loop. Thirty taps of 1.2
  // seconds, 36 seconds in all, are the limit, so a reveal that never closes fails the test
  // instead of hanging it. A reveal that is null from the start passes without a tap.
  void TapThrough(const Ref<Reveal>& reveal) {
    for (int tap = 0; tap < 30 && reveal; ++tap) {
      Press(reveal->tapButton->object);
      Wait(1.2f);
    }
    EXPECT_FALSE(reveal);
  }
  // Needs a standing bubble, since the pointer isn't checked. The four seconds leave time for the
  // bubble to go or for the next text to appear.
  void TapBubble() {
    Press(TutorialManager::Instance->currentTutorialBubble->closeAreaButton);
    Wait(4);
  }
};

// ---------------------------------------------------------------- the map

TEST_F(MapTest, UnrollsWhereThePlayerIs) {
  for (const int next : {3, 7, 9, 18}) {
    SCOPED_TRACE(next);
    OpenMap(next);
    EXPECT_NEAR(HeightOnScreen(next), 0, 0.05f);
    EXPECT_TRUE(Chapter(next).Button->IsInteractable());
    EXPECT_FALSE(Chapter(next + 1).Button->IsInteractable());
    EXPECT_TRUE(Chapter(0).Button->IsInteractable());  // it can be played again
    EXPECT_EQ(Chapter(0).buttonText->GetText(), Localization::Get("tutorial.introduction.title"));
    EXPECT_EQ(Chapter(0).mapBannerIcon->GetSprite().Name(), "mapIconComplete");
  }
  // The map still stands as the last round left it, so this has to be the last number in the list
  // above.
  Press(Chapter(18).Button->object);
  Wait(1);
  EXPECT_EQ(Scenes::Current(), "GameScene");
  EXPECT_TRUE(IsTutorial());
}

TEST_F(MapTest, TheBackKeyLeavesIt) {
  OpenMap(3);
  Input::PressBack();
  Wait(1);
  EXPECT_EQ(Scenes::Current(), "MainScene");
}

TEST_F(MapTest, APackIsOpenedOnceAndOpensWhatFollows) {
  // Each pair holds the pack's chapter and the one that is open afterwards. A gap means that
  // chapters between them are completed along with the pack: {10, 12} completes 10 and 11 and
  // opens 12.
  const std::pair<int, int> cases[] = {{8, 9}, {10, 12}, {12, 14}, {14, 16}, {16, 17}};
  for (const auto& [pack, next] : cases) {
    SCOPED_TRACE(pack);
    OpenMap(pack);
    Press(Chapter(pack).pack);
    // The pack and the chapter's button are pressed one after the other, and still only a single
    // unlock menu may lie on the canvas.
    Press(Chapter(pack).Button->object);
    const Ref<SceneObject> canvas = FindByTag("UICanvas");
    EXPECT_EQ(canvas->GetAllBelow<CardUnlockMenuController>().Count(), 1);
    TapThrough(FindComponent<CardUnlockMenuController>());
    for (int chapter = pack; chapter < next; ++chapter)
      EXPECT_TRUE(Taught().tutorialChapterData[chapter]->isCompleted);
    EXPECT_TRUE(Taught().tutorialChapterData[next]->isAvailable);
    EXPECT_FALSE(Taught().tutorialChapterData[next]->isCompleted);
    EXPECT_EQ(Chapter(pack).cardDescText->GetText(),
              TextUtility::GetCardAbilityDescWithoutName(Chapter(pack).card->cardData->cardAbility));
    EXPECT_FALSE(Chapter(pack).Button->IsInteractable());
    EXPECT_TRUE(Chapter(next).Button->IsInteractable());
    // The map has moved on by itself: the chapter that follows now stands where OpenMap would have
    // put it.
    EXPECT_NEAR(HeightOnScreen(next), 0, 0.05f);
  }
}

// The tour comes only from the album's; without it the hero can be met all the same.
TEST_F(MapTest, TheFirstHeroIsMet) {
  for (const bool hasTour : {false, true}) {
    SCOPED_TRACE(hasTour);
    if (hasTour) {
      // The tour's state must be in place before the map loads, because the map is expected to
      // lock its chapters from the start.
      TutorialManager::Instance->isTutorial = true;
      TutorialManager::Instance->stateMachine->ChangeState(New<CollectionState>());
    }
    // Half a second is too short for the map to finish unrolling, so the first check sees it in
    // motion and the one after another 2.5 seconds sees it at rest. Chapter 3 gives the same
    // answer both times.
    OpenMap(19, 0.5f);
    EXPECT_EQ(Chapter(3).Button->IsInteractable(), !hasTour);  // while it unrolls
    Wait(2.5f);
    EXPECT_EQ(CurrentLesson<HeroState>() != nullptr, hasTour);
    EXPECT_EQ(Chapter(3).Button->IsInteractable(), !hasTour);
    Press(Chapter(19).Button->object);
    TapThrough(FindComponent<HeroUnlockMenuController>());
    if (hasTour) TapBubble();
    EXPECT_EQ(Bubble(), "");
    EXPECT_TRUE(Taught().tutorialChapterData[19]->isCompleted);
    EXPECT_EQ(Chapter(19).heroNameText->GetText(), Localization::Get("Froggo.name"));
    // Once the hero is met, an old chapter such as 3 can be played again and 20 has opened, but 19
    // itself has nothing more to give.
    for (const auto& [chapter, answers] : {std::pair(3, true), std::pair(19, false), std::pair(20, true)})
      EXPECT_EQ(Chapter(chapter).Button->IsInteractable(), answers) << chapter;
    EXPECT_TRUE(FindComponent<MapController>()->closeButton->IsInteractable());
  }
}

// ---------------------------------------------------------------- the tours through heroes and modes

TEST_F(MapTest, TheLastToursLeadToTheFreeMainMenu) {
  TutorialManager::hasLessons = true;
  // With the chapters, the merchant and the collection done, the tours through heroes and modes
  // are what is left to run.
  for (const Held<TutorialChapterData>& chapter : Taught().tutorialChapterData) chapter->isCompleted = true;
  Taught().merchantTutorialDone = Taught().collectionTutorialDone = true;
  Scenes::Load("MainScene");
  Wait(0.9f);  // he doesn't wait for the arrow
  MainController& main = *MainController::Instance;
  Press(main.heroMenuButton->GetBelow<Button>()->object);
  Wait(4);
  const Ref<HeroMenuController> heroes = FindComponent<HeroMenuController>();
  ASSERT_TRUE(heroes);
  EXPECT_TRUE(TutorialManager::Instance->tutorialArrows.IsEmpty());
  EXPECT_FALSE(heroes->areaCloseButton->Answers());  // though the window lies still
  TapBubble();
  const Ref<SceneObject> froggo = heroes->scrollUI->content->GetBelow<Button>()->object;
  EXPECT_TRUE(froggo->Get<Button>()->IsInteractable());
  Press(froggo);
  Wait(6);
  for (int tap = 0; tap < 3; ++tap) TapBubble();
  Wait(3);
  // The window's reference has turned false because the tour closed it. The step is printed only
  // on failure and tells where the tour got stuck.
  EXPECT_FALSE(heroes) << CurrentTutorialState()->step;
  ASSERT_TRUE(CurrentLesson<ModeMenuState>());
  EXPECT_TRUE(main.playButton->IsInteractable());

  Press(main.playButton->object);
  Wait(3);
  const Ref<ModeSelectionMenuController> modes = FindComponent<ModeSelectionMenuController>();
  ASSERT_TRUE(modes);
  for (int tap = 0; tap < 4; ++tap) TapBubble();
  EXPECT_TRUE(Records().hasShownTutorialIntroduction);
  EXPECT_FALSE(IsTutorial());
  EXPECT_EQ(Bubble(), "");
  EXPECT_TRUE(modes->scrollUI->IsEnabled());
  for (const Ref<Button>& button : modes->object->GetAllBelow<Button>())
    EXPECT_TRUE(button->IsInteractable()) << button->object->name;
  Press(modes->closeButton->object);
  Wait(2);
  EXPECT_FALSE(modes);
  EXPECT_TRUE(main.vevozoUIAnchor->IsActive());
  for (const Ref<Button>& button :
       {main.playButton, main.settingsButton, main.heroMenuButton->GetBelow<Button>()})
    EXPECT_TRUE(button->IsInteractable());
}

// ---------------------------------------------------------------- hints in menus

TEST_F(MapTest, HintsFillInTheirNumbers) {
  Scenes::Load("MainScene");
  Wait(2);
  TutorialManager& teacher = *TutorialManager::Instance;
  // Waits for the hint, keeps its text, taps it away and checks that no second bubble follows. The
  // text must be copied before the tap, which takes the bubble away.
  const auto told = [&] {
    Wait(1.5f);
    const std::string text = Bubble();
    TapBubble();
    EXPECT_EQ(Bubble(), "");
    return text;
  };
  teacher.DisplayGoldMissingTutorial(37);
  const std::string missing = told();
  EXPECT_NE(missing.find(">37"), std::string::npos) << missing;
  // A '#' still in the text would be a place where no number was filled in.
  EXPECT_EQ(missing.find('#'), std::string::npos) << missing;

  const Held<EconomyData::PouchState> vevozo = Player().unlocks->pouchState;
  teacher.DisplayGoldMissingTutorial(EconomyData::GetPouchMax(vevozo) + 1);  // no won game would help
  EXPECT_NE(told().find("at most"), std::string::npos);
  for (const auto& [level, isWhole] : {std::pair(EconomyData::PouchLevel::Level1_F2P, true),
                                       std::pair(EconomyData::PouchLevel::Level3_Expensive, false)}) {
    vevozo->Level = level;
    Press(MainController::Instance->vevozoUIAnchor->GetBelow<Button>()->object);
    const std::string cap = told();
    EXPECT_NE(cap.find(std::to_string(EconomyData::GetPouchMax(vevozo))), std::string::npos) << cap;
    EXPECT_EQ(cap.find("<br>") != std::string::npos, isWhole) << cap;
  }
  teacher.DisplayChestOdds();
  const std::string odds = told();
  EXPECT_EQ(odds.find('#'), std::string::npos) << odds;
}

// However fast he taps, each text stands there before the next one comes.
TEST_F(MapTest, NoTextGoesUnread) {
  Scenes::Load("MainScene");
  Wait(2);
  TutorialManager& teacher = *TutorialManager::Instance;
  teacher.DisplayCustomCardTutorial();
  std::set<std::string> read;
  // There is no wait between taps. A text counts as read only when its glyphs are no longer held
  // back and it is fully opaque, and the set keeps a text once however many taps meet it. Two
  // hundred taps bound the loop in case the bubbles never end.
  for (int taps = 0; taps < 200 && teacher.currentTutorialBubble; ++taps) {
    const Text& text = *teacher.currentTutorialBubble->textMesh;
    if (text.VisibleGlyphs() < 0 && text.Alpha() == 1) read.insert(text.GetText());
    Press(teacher.currentTutorialBubble->closeAreaButton);
  }
  EXPECT_FALSE(teacher.currentTutorialBubble);
  EXPECT_EQ(read.size(), 3u);
}

// A player who comes back after a week.
TEST_F(MapTest, TheGiftsHintAndThatOfAdvertisementsDontMeet) {
  Scenes::Load("MainScene");
  Wait(2);
  TutorialManager& teacher = *TutorialManager::Instance;
  // A reference to the manager's own flag, so the checks below see the game clearing it.
  bool& giftWaits = ReturnRewardManager::Instance->tutorialPopupActive;
  for (const bool isGiftFirst : {true, false}) {
    giftWaits = true;
    if (!isGiftFirst) teacher.DisplayInterstitialsTutorial();
    teacher.DisplayReturnRewardTutorial();
    if (isGiftFirst) teacher.DisplayInterstitialsTutorial();
    Wait(2);
    EXPECT_TRUE(giftWaits);
    TapBubble();
    EXPECT_FALSE(giftWaits);
    // Whichever hint was asked for first, one tap leaves nothing behind: the one about
    // advertisements was dropped, not queued.
    EXPECT_EQ(Bubble(), "");
    EXPECT_FALSE(Taught().hasShownInterstitialsTutorial);  // the next start asks again
  }
  // During the tutorial neither hint appears, and the gift's flag is cleared at once, since there
  // is no bubble whose tap could do it later.
  teacher.isTutorial = true;
  giftWaits = true;
  teacher.DisplayReturnRewardTutorial();
  teacher.DisplayChestOdds();
  EXPECT_EQ(Bubble(), "");
  EXPECT_FALSE(giftWaits);
}

}  // namespace
