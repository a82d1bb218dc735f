/*
 * Answers whether the move being dragged would kill the hero. The move first runs in check mode to
 * get its outcome, and a failed one needs no warning. The outcome is then replayed once for each
 * fall of the dice, with the board put back after every play, until enough hope has added up or
 * the dice have been seen through.
 */
#include "warning/DeathWarningController.h"

#include <stdexcept>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "platform/base/Log.h"
#include "run/RunAccess.h"
#include "warning/BoardMemory.h"
#include "warning/DeathWarningReplay.h"

DESCRIBE(DeathWarningController)

Co DeathWarningController::CoCheckForDeathWarning(std::function<void(bool)> callback, Ref<Card> draggedCard) {
  Log("Death Warning check after moving: " + draggedCard->object->name);
  const CardActionStatus move = GetCardActionStatus(draggedCard);
  if (!move.wasSuccessful) {
    callback(false);
    co_return;
  }
  callback(CalculatePlayerHealthAfterActions(move));
  co_await NextFrame();
}

CardActionStatus DeathWarningController::GetCardActionStatus(Ref<Card> card) {
  BoardController& board = Board();
  const Ref<LaneController> lane = board.currentLaneDragTarget;
  const Ref<PlayerCardSlot> slot = board.currentPlayerSlotDragTarget;
  const bool isOverShop = bool(board.shopDragTarget);
  const auto answer = std::make_shared<CardActionStatus>();  // the routine may outlive this call
  const auto hear = [answer](CardActionStatus status) { *answer = std::move(status); };

  // Each routine gets true as its last argument, the check mode. The answer is read right after
  // the start, so the routine has to report before it first waits. Without a target nothing starts
  // and the answer stays as it was created. A card from a slot asks for a slot first, one from a
  // lane for a lane.
  switch (card->cardSlotType) {
    case Card::CardSlotType::playerSlotCard:
      if (slot)
        Start(this, board.CoMoveCardFromPlayerSlotToPlayerSlot(hear, card, slot, true));
      else if (lane)
        Start(this, board.CoMoveCardFromPlayerSlotToLane(hear, card, lane, true));
      else if (isOverShop)
        Start(this, board.CoMoveCardFromPlayerSlotToShop(hear, card, true));
      break;
    case Card::CardSlotType::laneCard:
      if (lane)
        Start(this, board.CoMoveCardFromLaneToLane(hear, card, lane, true));
      else if (slot)
        Start(this, board.CoMoveCardFromLaneToPlayerSlot(hear, card, slot, true));
      else if (isOverShop)
        Start(this, board.CoMoveCardFromLaneToShop(hear, card, true));
      break;
    default:
      throw std::out_of_range("a card lies in slot type " + std::to_string(int(card->cardSlotType)));
  }
  return *answer;
}

// However the dice fall, or nearly so: then the warning says that it isn't sure.
bool DeathWarningController::CalculatePlayerHealthAfterActions(CardActionStatus cardActionStatus) {
  // Adds up the chances of the plays the hero survives. With one die of six sides, a single good
  // side is worth 0.167 and already ends the search without a warning. With two such dice each
  // play is worth 0.028, so it takes four good ones.
  constexpr double littleHope = 0.1;
  const BoardMemory board;
  AllDice dice;
  double hope = 0;
  spellCheckHasNoCertainOutcome = false;
  do {
    DeathWarningReplay replay(cardActionStatus, dice);
    const bool isDeadly = replay.KillsHero();
    // Comes before the return below, so that the board is restored on that way out too.
    board.PutBack();
    // The chance has to be read before Turn, which sets the count of thrown dice back to zero.
    if (!isDeadly) hope += dice.Chance();
    if (hope >= littleHope) return false;
    if (replay.isUncertain || dice.IsSample() || !isDeadly) spellCheckHasNoCertainOutcome = true;
  } while (dice.Turn());
  return true;
}

int DeathWarningController::CalculateShieldBlock() const {
  int block = 0;
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand})
    if (const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
        held && held->cardClass == CardClass::shield)
      block += held->value;
  Log("Block: " + std::to_string(block));
  return block;
}
