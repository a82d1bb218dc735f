/*
 * Keeps each field that a tried-out move may change as a small function, which holds a reference
 * to the field and a copy of its value. `PutBack` runs them all and keeps the list, so it can be
 * called after each play. The fields must stay where they are in memory as long as this lives.
 */
#include "table/warning/BoardMemory.h"

#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerController.h"

BoardMemory::BoardMemory() {
  BoardController& board = Board();
  Keep(Game().currentlyDraggedCard, board.currentCardActions, board.revealedMonsterCards,
       board.monstersDamagedThisActionAmount, board.deck, Items().itemsOnCooldown, Items().inventoryItems);
  for (const Ref<LaneController>& lane : board.lanes) Keep(lane->currentLaneCards, lane->blockedSlotsOffset);
  for (const Ref<PlayerCardSlot>& slot : board.playerCardSlots) Keep(slot->currentCard);
  for (const Ref<Card>& card : Spells().GetAllLaneCards()) KeepCard(card);
  for (const Ref<Card>& card : Spells().GetAllPlayerSlotCards()) KeepCard(card);
  KeepCard(board.heroCard);
}

void BoardMemory::KeepCard(const Ref<Card>& card) {
  Keep(card->value, card->health, card->maxHealth, card->cardData->maxHealth, card->cardClass,
       card->currentLane, card->currentPlayerCardSlot, card->cardSlotType, card->stickers, card->isHidden,
       card->isAttackable, card->isConsumed, card->isDead, card->hasMarkOfDeath, card->hasAnvil,
       card->cardActionAmountCounter);
  if (const Held<CardAbility>& spell = card->cardData->cardAbility) Keep(spell->cardAbilityAmount);
  // The list kept above only tells which stickers the card has. `Rage` raises this number in the
  // sticker's own data, so it is kept by itself.
  for (const Ref<StickerController>& sticker : card->stickers) Keep(sticker->stickerData->requiredAmount);
}

void BoardMemory::PutBack() const {
  for (const auto& putBack : kept) putBack();
}
