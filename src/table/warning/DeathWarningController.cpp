/*
 * Finds out what a dragged card would do and whether that would kill the hero. The move is first
 * asked for its status in check mode; then it is replayed on the real cards, once for each way the
 * dice can fall, with the table put back after each play. The callback gets true for a deadly
 * move, and `spellCheckHasNoCertainOutcome` tells afterwards whether that is only likely.
 */
#include "table/warning/DeathWarningController.h"

#include "platform/base/Log.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/warning/BoardMemory.h"
#include "table/warning/DeathWarningReplay.h"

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
  const auto answer = std::make_shared<CardActionStatus>();  // the routine may outlive this call
  const auto hear = [answer](CardActionStatus status) { *answer = std::move(status); };
  if (const DropTarget target = Board().DragTargetOf(card))
    Start(this, Board().CoMoveCard(hear, card, target, true));
  // Read at once, so the routine has to give its answer before `Start` returns.
  return *answer;
}

// However the dice fall, or nearly so: then the warning says that it isn't sure.
bool DeathWarningController::CalculatePlayerHealthAfterActions(CardActionStatus cardActionStatus) {
  // A way out this likely silences the warning. One saving side on a single die of six has 1/6, so
  // the answer is false; one saving pair on two such dice has 1/36, so the hero still counts as
  // dead, but not for certain.
  constexpr double littleHope = 0.1;
  const BoardMemory board;
  AllDice dice;
  double hope = 0;
  spellCheckHasNoCertainOutcome = false;
  do {
    DeathWarningReplay replay(cardActionStatus, dice);
    const bool isDeadly = replay.KillsHero();
    // Each play has to start from the same table.
    board.PutBack();
    if (!isDeadly) hope += dice.Chance();
    if (hope >= littleHope) return false;
    // A play that he survives, too unlikely to count as hope, still makes the warning unsure.
    if (replay.isUncertain || dice.IsSample() || !isDeadly) spellCheckHasNoCertainOutcome = true;
  } while (dice.Turn());
  return true;
}

// Only the last monster is left to move: he has nothing to use, and can't send it away. Pushed aside it is as
// strong as before, unless something happens on the way.
bool DeathWarningController::IsUnavoidable() const {
  using enum StickerData::StickerName;
  // Hidden cards count as well: with a second card in the lanes there is something else to do.
  const List<Ref<Card>> cards = Spells().GetAllLaneCards();
  if (cards.Count() != 1 || !cards.First()->isMonsterCard()) return false;
  const bool isArmed =
      Spells().GetAllPlayerSlotCards().Any([](const Ref<Card>& card) { return !card->isConsumed; });
  const bool canBeSentAway = CanUseItem(ItemName::Mask) || HasItem(ItemName::Bait);
  const bool changesOnTheWay =
      CanUseItem(ItemName::Daggers) ||
      List{WhenMovedDecreaseValue, WhenMovedDealDamageToHero, WhenMovedLoseCardAction}.Any(
          [&](StickerName sticker) { return cards.First()->HasSticker(sticker); });
  return !isArmed && !canBeSentAway && !changesOnTheWay;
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
