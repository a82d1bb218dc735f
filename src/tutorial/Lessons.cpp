#include "tutorial/Lessons.h"

#include "app/LoadManager.h"
#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "platform/text/Localization.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "tutorial/TutorialManager.h"

using Move = CardActionStatus::CardActionType;

namespace {

void ClearUI() { TutorialManager::Instance->ClearUI(); }
void StartNextTurn() { Start(GameController::Instance, Game().CoNextTurn()); }
void AllowNextMove() {
  ++Game().turn;
  AllowPlay();
  Board().canUpdateBoardStatus = true;
}

Co CoGoOn(Held<TutorialState> lesson, float after = 0) {
  if (after > 0) co_await Seconds(after);
  lesson->GoOn();
}
Co CoPlayAgain() {
  LoadManager::Instance->LoadScene("GameScene", 350);
  co_return;
}

}  // namespace

// ---------------------------------------------------------------- card types

// The sword is for the monster that the hand points at.
bool CardTypesState::Allows(const CardActionStatus& move) const {
  return step != 10 || move.cardActionType != Move::CardAttacksCard || move.targetCard->value == 3;
}

void CardTypesState::OnMove(const CardActionStatus& move) {
  if ((step == 10 && move.cardActionType == Move::CardAttacksCard) ||
      (step == 13 && move.cardActionType == Move::monsterAttacksShield) ||
      (step == 16 && move.cardActionType == Move::monsterAttacksPlayer))
    ClearUI();
}

void CardTypesState::OnMoveEnded(const CardActionStatus& move) {
  if (!move.wasSuccessful || (step != 6 && step != 7 && step != 9 && step != 12)) return;
  Game().canPlay = false;
  GoOn();
}

bool CardTypesState::ChoosesTargets() const {
  return (step >= 6 && step <= 16) && step != 8 && step != 11 && step != 14 && step != 15;
}

bool CardTypesState::TakesCardAction() {
  if (step != 10 && step != 13 && step != 16) return false;
  GoOn();
  return true;
}

// ---------------------------------------------------------------- fights

// A turn ends when three lanes are empty, however many card actions are left.
Co BasicCombatState::CoUpdateBoard() {
  BoardController& board = Board();
  const auto isMonster = [](const Ref<Card>& card) { return card->isMonsterCard(); };
  if (board.deck.IsEmpty() && !Spells().GetAllRevealedLaneCards().Any(isMonster)) co_return GoOn();
  const List<Ref<LaneController>> filled =
      board.lanes.Where([](const Ref<LaneController>& lane) { return !lane->currentLaneCards.IsEmpty(); });
  if (filled.Count() == 1) co_return StartNextTurn();
  co_await board.CoCheckForHiddenCard();
  const bool areSlotsFull = Spells().GetAllPlayerSlotCards().Count() == 3;
  const bool beginsWithMonster = filled.Any([&](const Ref<LaneController>& lane) {
    return !lane->currentLaneCards.IsEmpty() && isMonster(lane->currentLaneCards.First());
  });
  if (!areSlotsFull || filled.Count() != 2 || beginsWithMonster) co_return AllowNextMove();
  // Nothing can be taken any more: the lesson clears a way.
  co_await filled.First()->currentLaneCards.First()->CoRemoveCard(true, false, false);
  StartNextTurn();
}
std::optional<Co> BasicCombatState::OwnEnding(bool) { return CoGoOn(this); }

Co AdvancedCombatState::CoUpdateBoard() {
  BoardController& board = Board();
  const bool hasMonster =
      Spells().GetAllLaneCards().Any([](const Ref<Card>& card) { return card->isMonsterCard(); });
  if (!hasMonster && board.deck.IsEmpty()) co_return GoOn();
  if (Game().heroIsDead) {
    co_await Seconds(1);
    Start(GameController::Instance, Game().CoGameOver(false));
  } else if (board.currentCardActions < 1) {
    StartNextTurn();
  } else {
    co_await board.CoCheckForEmptyBoard();
    co_await board.CoCheckForHiddenCard();
    AllowNextMove();
  }
}
std::optional<Co> AdvancedCombatState::OwnEnding(bool) { return CoPlayAgain(); }

std::optional<Co> WonState::OwnEnding(bool isWon) { return isWon ? CoGoOn(this) : CoPlayAgain(); }

Co AdvancedCombatWithSellingState::CoEarn(bool isWon) {
  co_await Board().CoSellBackpackCard([](bool) {});
  if (isWon && Game().gold >= 15)
    GoOn();
  else
    co_await CoPlayAgain();
}

// ---------------------------------------------------------------- lanes

void LanesState::OnMove(const CardActionStatus&) { ClearUI(); }
void LanesState::OnMoveEnded(const CardActionStatus& move) {
  const bool isAwaited =
      move.wasSuccessful ? step == 4 || step == 5 : step == 6;  // a monster lets nothing pass
  if (isAwaited) GoOn();
}

Co LanesState::CoUpdateBoard() {
  co_await Board().CoCheckForEmptyBoard();
  co_await Board().CoCheckForHiddenCard();
  Board().canUpdateBoardStatus = true;
}

// ---------------------------------------------------------------- action points

// The deal waits while the lesson explains what has just been pushed out.
Co ActionPointsState::CoAfterPush(bool wasMonster) {
  if (!wasMonster) co_return co_await CoExplain(7, "tutorial.actionpoints.7", 9);
  co_await CoExplain(9, "tutorial.actionpoints.9", 11);
  GoOn();
}

Co ActionPointsState::CoExplain(int atStep, std::string term, int awaitedStep) {
  using Bubble = TutorialBubbleMenuController::BubblePosition;
  if (step == atStep) {
    co_await Seconds(0.5f);
    TutorialManager::Instance->DisplayTutorialBubble(Bubble::middleTop, Localization::Get(term), false);
    canContinue = true;
    ++step;
  }
  co_await Until([this, awaitedStep] { return step == awaitedStep; });
  TutorialManager::Instance->RemoveTutorialBubble();
}

// ---------------------------------------------------------------- selling and spells

void SellingState::OnMoveEnded(const CardActionStatus& move) {
  if (move.cardActionType != Move::cardSold) return;
  ClearUI();
  if (step == 3 || step == 4) GoOn();
}

bool SpellsState::Allows(const CardActionStatus& move) const { return move.cardActionType != Move::cardSold; }
void SpellsState::OnMove(const CardActionStatus& move) {
  if (move.cardActionType == Move::spellUsed) ClearUI();
}
void SpellsState::OnMoveEnded(const CardActionStatus& move) {
  if (move.cardActionType == Move::spellUsed)
    Start(GameController::Instance, CoGoOn(this, 1));
  else if (move.wasSuccessful && step == 5)
    GoOn();
}
