/*
 * Plays the tutorial's lessons with a simulated player who does what he is shown, and checks that
 * he gets through, also when another meddles, with long texts or by taps. A chapter is chosen
 * before the game scene is loaded; the player then goes on until the scene is left, while a hook
 * of his watches the table or disturbs it. Other tests stop a lesson at a given step and lay the
 * board by hand to reach a rare ending.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "debug/ObedientPlayer.h"
#include "platform/base/Chance.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "support/RandomPlayer.h"
#include "support/RestlessPlayer.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryItem.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/InventoryMenuController.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

namespace {

TutorialData& Taught() { return *Records().tutorialData; }

struct LessonTest : testing::Test, RunFixture {
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  static void BeginLesson(int chapter) {
    TutorialManager::Instance->ChooseChapter(chapter);
    Scenes::Load("GameScene");
    Loop::Tick(1 / 60.0f);
  }

  // A player who leaves a lesson by the pause menu chooses it again on the map.
  static void Pass(int chapter, ObedientPlayer& player) {
    const auto isPassed = [&] { return Taught().tutorialChapterData[chapter]->isCompleted; };
    const auto hasLeft = [] { return Scenes::Current() != "GameScene"; };
    // Twenty tries are the limit, so a lesson that can't be passed fails instead of being begun
    // for ever. A chapter that is completed already isn't played at all. The ASSERT leaves just
    // this function; the calling test goes on.
    for (int times = 0; times < 20 && !isPassed(); ++times) {
      BeginLesson(chapter);
      ASSERT_TRUE(player.Until(hasLeft))
          << player.log << DescribeBoard() << "\nstep " << CurrentTutorialState()->step;
    }
    EXPECT_TRUE(isPassed()) << player.log;
    // Passing opens the next chapter, except after 20; the entry behind it must exist even then,
    // as it is read.
    EXPECT_EQ(Taught().tutorialChapterData[chapter + 1]->isAvailable, chapter != 20);
    EXPECT_EQ(Scenes::Current(), chapter < 18 ? "MapScene" : "MainScene");
  }
};

// And he is shown all of it: each text, each move by a hand and an arrow, how actions are spent, and the parts
// of the table that a lesson explains.
TEST_F(LessonTest, WhoDoesWhatHeIsShownPassesThemAll) {
  // How many moves the hand shows in a lesson; for one that isn't named here, none are expected.
  const std::map<std::string, int> moves{
      {"CardTypesState", 7}, {"LanesState", 3}, {"SellingState", 2}, {"SpellsState", 2}};
  struct {
    const std::string lesson;
    // Points to a member and not to an object, as the UIController is another one after a scene is
    // loaded; the hook looks the part up in the present one.
    Ref<SceneObject> UIController::*const part;
    bool isSeen = false;
  } parts[] = {{"IntroductionState", &UIController::playerLeftHandSlot},
               {"IntroductionState", &UIController::playerBackpackSlot},
               {"SellingState", &UIController::shopBox},
               {"VevozoState", &UIController::vevozo}};
  for (const std::string& name : LessonNames()) {
    SCOPED_TRACE(name);
    Chance::SetSeed(32);
    ObedientPlayer player;
    std::set<std::string> told;
    std::string terms, actions;
    const Held<Kept> witness = New<Kept>();
    Text::onAnyTextChanged.Join(witness.Get(), [&](const Ref<Text>& text) {
      told.insert(text->GetText());
      // Texts also change while no game is there, so the controller is asked for before the hero.
      // The last character is kept, which is the digit of the actions left.
      const bool isOfActions = GameController::Instance && Hero() && text == Hero()->cardUI->iconText;
      if (isOfActions && !text->GetText().empty()) actions += text->GetText().back();
    });
    player.disturb = [&] {  // he only looks
      const TutorialManager& teacher = *TutorialManager::Instance;
      if (teacher.tutorialHand) {
        EXPECT_EQ(teacher.tutorialArrows.Count(), 1);
        const auto movable =
            Spells().GetAllTopCards().Where([](const Ref<Card>& card) { return card->isDraggable; });
        if (Game().canPlay) EXPECT_LE(movable.Count(), 1);
      }
      if (!CurrentTutorialState() || !Hero()) return;
      // Noted while the lesson runs, since the texts are looked up after the scene has been left.
      terms = "tutorial." + CurrentTutorialState()->tutorialType + ".";
      for (auto& [lesson, part, isSeen] : parts)
        if (lesson == name && (Hud().*part)->IsActive()) isSeen = true;
    };
    Pass(ChapterOfLesson(name), player);
    // Steps without a text of their own are skipped, so gaps in the numbers do no harm.
    for (int step = 1; step < 20; ++step)  // one names a goal of gold, which is 15
      if (const std::string term = terms + std::to_string(step); Localization::Has(term))
        EXPECT_TRUE(told.contains(Replace(Localization::Get(term), "30", "15"))) << term;
    int shownMoves = 0;
    // Going on one character behind the last find keeps the search from finding the same entry
    // again.
    for (size_t at = 0; (at = player.log.find("what the hand does", at)) != std::string::npos; ++at)
      ++shownMoves;
    EXPECT_EQ(shownMoves, moves.contains(name) ? moves.at(name) : 0) << player.log;
    // The actions count down from 3 to 0, and the last 3 is the next turn's.
    if (name == "ActionPointsState") EXPECT_EQ(actions, "32103");
  }
  for (const auto& [lesson, part, isSeen] : parts) EXPECT_TRUE(isSeen) << lesson;
}

// Long texts make large bubbles: those that show a move must leave room for it. And some move cards by taps.
TEST_F(LessonTest, AlsoInTheLongestLanguageAndByTaps) {
  Localization::SetLanguage("German");
  for (const InteractionMode mode : {InteractionMode::drag, InteractionMode::tap}) {
    Records().currentInteractionMode = mode;
    for (const char* name : {"IntroductionState", "CardTypesState", "LanesState", "ActionPointsState",
                             "SellingState", "SpellsState"}) {
      SCOPED_TRACE(name);
      // The round before has completed it, and Pass would return without playing.
      Taught().tutorialChapterData[ChapterOfLesson(name)]->isCompleted = false;
      ObedientPlayer player;
      Pass(ChapterOfLesson(name), player);
    }
  }
}

TEST_F(LessonTest, NobodyCanSpoilThem) {
  RestlessPlayer restless(44);
  for (const std::string& name : LessonNames()) {
    SCOPED_TRACE(name);
    Chance::SetSeed(44);
    ObedientPlayer player;
    player.disturb = [&] {
      // His log is emptied before he acts, or older doings would be added again. Joined to the
      // player's log, which Pass prints, they show in order what led to a failure.
      restless.log.clear();
      restless.ActUp();
      player.log += restless.log;
    };
    Pass(ChapterOfLesson(name), player);
  }
}

TEST_F(LessonTest, OnlyTheSheetOfAnItemIsThatOfTheHerosItem) {
  BeginLesson(ChapterOfLesson("HeroCombatState"));
  ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(5));
  const auto open = [this] {
    Press(Hud().inventoryButton->object);
    Wait(2);
    return FindComponent<InventoryMenuController>();
  };
  const Ref<InventoryMenuController> first = open();
  ASSERT_TRUE(first);
  Input::PressBack();  // does what a finger could
  Wait(2);
  // The reference turns false once the menu is gone, so the next one found is a new one.
  EXPECT_FALSE(first);
  const Ref<InventoryMenuController> backpack = open();
  ASSERT_TRUE(backpack);
  const auto read = [](const Ref<SceneObject>& what) {
    ObedientPlayer::Tap(ObedientPlayer::At(what), 0.8f);
    ObedientPlayer::Wait(1);
    const auto bubbles = FindByTag("UICanvas")->GetAllBelow<TutorialBubbleMenuController>();
    // Also holds for the second reading, so the bubble of the first must have made way by then.
    EXPECT_EQ(bubbles.Count(), 1);
    return bubbles.First()->textMesh->GetText();
  };
  EXPECT_EQ(read(backpack->scrollUI->content->GetBelow<Card>()->object),
            Localization::Get("tutorial.herocombat.5"));
  EXPECT_EQ(read(backpack->inventorySlots.First()->GetBelow<InventoryItem>()->object),
            Localization::Get("tutorial.herocombat.6"));
}

TEST_F(LessonTest, WhatTheHeroHasBroughtIsShownOnlyWhereHeHasBroughtSomething) {
  for (const std::string& name : LessonNames()) {
    BeginLesson(ChapterOfLesson(name));
    Wait(10);  // the cards lie
    EXPECT_TRUE(Spells().GetAllTopCards().All(IsRevealed)) << name;
    EXPECT_EQ(Hud().inventoryButton->object->IsActive(), !CurrentGame().heroData->currentSpellCards.IsEmpty())
        << name;
    // The lesson on selling begins without the box, which appears in its course; the later ones
    // have it from the start.
    EXPECT_EQ(Hud().shopBox->IsActive(), ChapterOfLesson(name) > ChapterOfLesson("SellingState")) << name;
  }
}

// Also when he falls with the last monster.
TEST_F(LessonTest, ALostGameIsPlayedAgain) {
  const struct {
    const char* lesson;
    int health, gold;
  } cases[] = {{"AdvancedCombatState", 1, 0},
               {"AdvancedCombatWithSellingState", 1, 99},
               {"AdvancedCombatWithSellingState", 9, 3},
               {"AdvancedCombatWithSpell1", 1, 0}};
  // With health 1 the monster of 4 kills him, even if 99 gold are more than the goal of 15. With
  // health 9 he survives with 5 left, but 3 gold are too few. Board and deck are empty, so the
  // monster is the last card, and another state must take the place of the lost one.
  for (const auto& [lesson, health, gold] : cases) {
    SCOPED_TRACE(lesson);
    BeginLesson(ChapterOfLesson(lesson));
    ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
    const Held<TutorialState> lost = CurrentTutorialState();
    EmptyBoard();
    Board().deck.Clear();
    Hero()->health = health;
    Game().gold = gold;
    Move(Put(0, CardClass::monster, 4), SlotType::hero);
    Wait(10);
    EXPECT_NE(CurrentTutorialState(), lost);
  }
}

// Who has killed all monsters there may wonder why it goes on.
TEST_F(LessonTest, TheGameForGoldEndsWhenTheTableIsEmptyAsHeIsTold) {
  BeginLesson(ChapterOfLesson("AdvancedCombatWithSellingState"));
  ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
  EXPECT_TRUE(Localization::Get("tutorial.advancedcombatwithscore.1").starts_with("Clear the table"));
  EmptyBoard();
  Board().deck.Clear();
  Game().gold = 9;
  Put(SlotType::backpack, CardClass::sword, 5);  // is sold in the end
  // The gold was written straight into the game, so the label has to be told.
  Hud().UpdateUI();
  EXPECT_TRUE(Hero()->cardUI->goldText->GetText().ends_with("9/15"));
  const Ref<Card> lastCard = Put(2, CardClass::coin, 2);
  Put(SlotType::leftHand, CardClass::sword, 9);
  // The monster is gone after this, but the coin still lies on the table, so the game goes on. The
  // 9 gold and the coin of 2 make 11, so he reaches 15 by what is sold at the end.
  Move(Put(0, CardClass::monster, 4), SlotType::hero);
  EXPECT_FALSE(IsOver());
  Move(lastCard, SlotType::rightHand);
  Wait(10);
  EXPECT_TRUE(IsOver());
  EXPECT_EQ(CurrentTutorialState()->step, 4);  // he has passed it
}

// Nothing that he can still do costs an action, and there is no box to sell to.
TEST_F(LessonTest, FullHandsDontHoldUpTheWholeGame) {
  for (const char* lesson : {"BasicCombatState", "AdvancedCombatState"}) {
    SCOPED_TRACE(lesson);
    BeginLesson(ChapterOfLesson(lesson));
    ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
    EmptyBoard();
    // A single card shows whether the game goes on by itself: the deck is empty only once this
    // monster has been dealt. With hands and backpack full, the potion's move to lane 1 is the
    // last thing done by hand.
    Board().deck = {New<CardData>(CardClass::monster, 4)};
    for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
      Put(slot, CardClass::shield, 5);
    for (const int lane : {1, 2}) Put(lane, CardClass::sword, 3);
    Move(Put(0, CardClass::potion, 7), 1);
    EXPECT_TRUE(Board().deck.IsEmpty());
    EXPECT_TRUE(Game().canPlay);
  }
}

}  // namespace
