#include <gtest/gtest.h>

#include "board/BoardController.h"
#include "board/Card.h"
#include "debug/ObedientPlayer.h"
#include "items/InventoryItem.h"
#include "platform/base/Chance.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/InventoryMenuController.h"
#include "runscreens/UIController.h"
#include "support/RandomPlayer.h"
#include "support/RestlessPlayer.h"
#include "support/RunFixture.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

namespace {

TutorialData& Taught() { return *PersistentDataManager::Instance->generalSaveData->tutorialData; }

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
    for (int times = 0; times < 20 && !isPassed(); ++times) {
      BeginLesson(chapter);
      ASSERT_TRUE(player.Until(hasLeft))
          << player.log << DescribeBoard() << "\nstep " << CurrentTutorialState()->step;
    }
    EXPECT_TRUE(isPassed()) << player.log;
    EXPECT_EQ(Taught().tutorialChapterData[chapter + 1]->isAvailable, chapter != 20);
    EXPECT_EQ(Scenes::Current(), chapter < 18 ? "MapScene" : "MainScene");
  }
};

TEST_F(LessonTest, WhoDoesWhatHeIsShownPassesThemAll) {
  for (const std::string& name : LessonNames()) {
    SCOPED_TRACE(name);
    Chance::SetSeed(32);
    ObedientPlayer player;
    Pass(ChapterOfLesson(name), player);
  }
}

// Long texts make large bubbles: those that show a move must leave room for it. And some move cards by taps.
TEST_F(LessonTest, AlsoInTheLongestLanguageAndByTaps) {
  Localization::SetLanguage("German");
  for (const InteractionMode mode : {InteractionMode::drag, InteractionMode::tap}) {
    PersistentDataManager::Instance->generalSaveData->currentInteractionMode = mode;
    for (const char* name : {"IntroductionState", "CardTypesState", "LanesState", "ActionPointsState",
                             "SellingState", "SpellsState"}) {
      SCOPED_TRACE(name);
      Taught().tutorialChapterData[ChapterOfLesson(name)]->isCompleted = false;
      ObedientPlayer player;
      Pass(ChapterOfLesson(name), player);
    }
  }
  Localization::SetLanguage("English");
}

TEST_F(LessonTest, NobodyCanSpoilThem) {
  RestlessPlayer restless(44);
  for (const std::string& name : LessonNames()) {
    SCOPED_TRACE(name);
    Chance::SetSeed(44);
    ObedientPlayer player;
    player.disturb = [&] {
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
  Press(Hud().inventoryButton->object);
  Wait(2);
  const Ref<InventoryMenuController> backpack = FindComponent<InventoryMenuController>();
  ASSERT_TRUE(backpack);
  const auto read = [](const Ref<SceneObject>& what) {
    ObedientPlayer::Tap(ObedientPlayer::At(what), 0.8f);
    ObedientPlayer::Wait(1);
    const auto bubbles = FindByTag("UICanvas")->GetAllBelow<TutorialBubbleMenuController>();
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
    EXPECT_EQ(Hud().inventoryButton->object->IsActive(), !CurrentGame().heroData->currentSpellCards.IsEmpty())
        << name;
  }
}

TEST_F(LessonTest, WhoFallsWithTheLastMonsterPlaysAgain) {
  BeginLesson(ChapterOfLesson("AdvancedCombatState"));
  ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
  const Held<TutorialState> lost = CurrentTutorialState();
  EmptyBoard();
  Board().deck.Clear();
  Hero()->health = 1;
  Move(Put(0, CardClass::monster, 4), SlotType::hero);
  Wait(10);
  EXPECT_NE(CurrentTutorialState(), lost);
}

// Who has killed all monsters there may wonder why it goes on.
TEST_F(LessonTest, TheGameForGoldEndsWhenTheTableIsEmptyAsHeIsTold) {
  BeginLesson(ChapterOfLesson("AdvancedCombatWithSellingState"));
  ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
  EXPECT_TRUE(Localization::Get("tutorial.advancedcombatwithscore.1").starts_with("Clear the table"));
  EmptyBoard();
  Board().deck.Clear();
  Game().gold = 99;
  const Ref<Card> lastCard = Put(2, CardClass::coin, 2);
  Put(SlotType::leftHand, CardClass::sword, 9);
  Move(Put(0, CardClass::monster, 4), SlotType::hero);
  EXPECT_FALSE(IsOver());
  Move(lastCard, SlotType::rightHand);
  Wait(10);
  EXPECT_TRUE(IsOver());
}

// Nothing that he can still do costs an action, and there is no box to sell to.
TEST_F(LessonTest, FullHandsDontHoldUpTheWholeGame) {
  BeginLesson(ChapterOfLesson("AdvancedCombatState"));
  ASSERT_TRUE(ObedientPlayer().PlayLessonUpTo(2));
  EmptyBoard();
  Board().deck = {New<CardData>(CardClass::monster, 4)};
  for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    Put(slot, CardClass::shield, 5);
  Put(1, CardClass::sword, 3);
  Move(Put(0, CardClass::potion, 7), 1);
  EXPECT_TRUE(Board().deck.IsEmpty());
  EXPECT_TRUE(Game().canPlay);
}

}  // namespace
