#include <gtest/gtest.h>

#include "debug/ObedientPlayer.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/TooltipController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/RunHints.h"
#include "tutorial/TutorialManager.h"

namespace {

TutorialData& Taught() { return *Records().tutorialData; }

// A newcomer in an ordinary run: what comes up for the first time is explained to him.
struct HintTest : testing::Test, RunFixture {
  void SetUp() override {
    knowsHints = false;
    BeginCalmly();
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  void BeginCalmly() {  // without what the first cards may bring
    Begin();
    EmptyBoard();
    Put(0, CardClass::sword, 3);
    Put(1, CardClass::coin, 2);
  }
  Ref<Card> PutKind(int lane, CardClass cardClass, CardType type = CardType::none) {
    const Ref<Card> card = Put(lane, cardClass, 2);
    card->cardType = card->cardData->cardType = type;
    return card;
  }
  static bool IsOpen() { return CurrentTutorialState() && CurrentTutorialState()->IsOpen(); }
  static bool HasBubble() { return bool(TutorialManager::Instance->currentTutorialBubble); }

  // Any move: play is given back after it, and with that the time for a hint has come.
  void MoveOn() {
    Start(Game().boardController, Board().CoUpdateBoardStatus());
    Wait(1);
  }

  void ReadOn() {
    ObedientPlayer reader;
    EXPECT_TRUE(reader.Until([] { return !IsOpen(); }, 60)) << reader.log;
    Wait(1);
    EXPECT_FALSE(HasBubble());
    EXPECT_TRUE(TutorialManager::Instance->tutorialArrows.IsEmpty());
    EXPECT_TRUE(Game().canPlay);
  }
};

TEST_F(HintTest, EachComesOnceAndGivesPlayBack) {
  const struct {
    const char* what;
    std::function<void()> happens;
    bool TutorialData::*shown;
  } cases[] = {
      {"a chest", [&] { PutKind(2, CardClass::chest); }, &TutorialData::hasShownChestTutorial},
      {"a crate", [&] { PutKind(2, CardClass::obstacle); }, &TutorialData::hasShownCrateTutorial},
      {"cursed gold",
       [&] {
         const Ref<Card> gold = PutKind(2, CardClass::coin, CardType::CursedGold);
         AddSticker(gold, StickerName::DamageOnEquip);
         TutorialManager::OnCursedGoldSpawned.Raise(gold);
       },
       &TutorialData::hasShownCursedGoldTutorial},
      {"a caught monster",
       [&] { TutorialManager::OnMonsterInHand.Raise(Put(SlotType::leftHand, CardClass::monster, 3)); },
       &TutorialData::hasShownMonsterInHandTutorial},
  };
  for (const auto& [what, happens, shown] : cases) {
    SCOPED_TRACE(what);
    BeginCalmly();
    happens();
    EXPECT_TRUE(Game().canPlay);  // it may be the middle of a move
    MoveOn();
    ASSERT_TRUE(IsOpen());
    EXPECT_FALSE(Game().canPlay);
    EXPECT_FALSE(Taught().*shown);

    // The run is left: the hint goes with it, and comes again in the next one.
    BeginCalmly();
    EXPECT_FALSE(IsOpen());
    happens();
    MoveOn();
    ASSERT_TRUE(IsOpen());
    ReadOn();
    EXPECT_TRUE(Taught().*shown);
    happens();
    MoveOn();
    EXPECT_FALSE(IsOpen());
  }
}

TEST_F(HintTest, AStuckBoardIsExplainedThreeTimesAndNeverInALesson) {
  TutorialManager& teacher = *TutorialManager::Instance;
  teacher.isTutorial = true;
  teacher.ShowStaleStateTutorial();
  EXPECT_FALSE(IsOpen());
  teacher.isTutorial = false;
  for (int time = 1; time <= 4; ++time) {
    for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
      Put(slot, CardClass::shield, 3);
    MoveOn();
    EXPECT_EQ(IsOpen(), time <= 3);
    if (IsOpen()) ReadOn();
    EXPECT_EQ(Taught().staleGameStateTutorialShownAmount, std::min(time, 3));
  }
}

// A crate lies on top, and nothing can be moved.
TEST_F(HintTest, TwoInOneMomentComeOneAfterTheOther) {
  PutKind(2, CardClass::obstacle);
  for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    Put(slot, CardClass::shield, 3);
  MoveOn();
  EXPECT_TRUE(dynamic_cast<CrateState*>(CurrentTutorialState().Get()));
  ReadOn();
  MoveOn();
  EXPECT_TRUE(dynamic_cast<StaleGameState*>(CurrentTutorialState().Get()));

  // One that pushes in all the same leaves nothing of the other behind.
  TutorialManager::Instance->stateMachine->ChangeState(New<StaleGameState>());
  Wait(1);
  EXPECT_EQ(FindByTag("UICanvas")->GetAllBelow<TutorialBubbleMenuController>().Count(), 1);
  ReadOn();
}

TEST_F(HintTest, NoneComesWhenTheDeckIsOver) {
  TutorialManager::OnMonsterInHand.Raise(Put(SlotType::leftHand, CardClass::monster, 3));
  Game().gameHasEnded = true;
  TutorialManager::Instance->ShowWaitingHint();
  EXPECT_FALSE(IsOpen());
}

}  // namespace
