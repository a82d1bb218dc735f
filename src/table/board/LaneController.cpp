/*
 * Keeps one lane's list of cards and carries out both ways into it: a card the player moves is
 * appended as the new top, a dealt one goes in at index 0. A card's place on the table is its
 * index plus `blockedSlotsOffset`, and the same sum is measured against `capacity`. A deal waits
 * for running strikes, makes room by pushing out the top card, and only then inserts. Cards can
 * die during the waits, so the entry routines ask `IsInPlay` again before they go on.
 */
#include "table/board/LaneController.h"

#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Text.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LessonRules.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/StickerAbilityController.h"

DESCRIBE(LaneController)

void LaneController::Setup() { blockedSlotsOffset = lowestCommonBlockedSlotsOffset = 0; }

Ref<Card> LaneController::TopCard() const {
  return currentLaneCards.IsEmpty() ? Ref<Card>() : currentLaneCards.Last();
}

// With two closed slots the card at index 0 has position 2, so the closed slots lie at the entry
// end.
int LaneController::GetCardPositionIndexInLaneWithOffset(Ref<Card> card) const {
  return currentLaneCards.IndexOf(card) + blockedSlotsOffset;
}
int LaneController::GetCardPositionIndexInLaneWithOffsetAndOtherCardCheck(Ref<Card> card) const {
  return GetCardPositionIndexInLaneWithOffset(std::move(card));
}

bool LaneController::HasSpaceForCard() const {
  return currentLaneCards.Count() + blockedSlotsOffset < capacity;
}

// Example with a capacity of 4 and one closed slot: three cards give 4, so the top card goes; two
// give 3, and it goes only with `QuickAutoMove`. An empty lane pushes nothing, however many slots
// are closed, so after a true answer the lane has a top card.
bool LaneController::CheckIfCardWillBePushed(Ref<Card> topCard) const {
  if (currentLaneCards.IsEmpty()) return false;
  const int filled = currentLaneCards.Count() + blockedSlotsOffset;
  return filled >= capacity ||
         (filled == capacity - 1 && topCard && topCard->HasSticker(StickerName::QuickAutoMove));
}

// Without `shouldUpdateCardOrder` the card isn't laid in a slot yet and the other cards keep their
// old positions: the caller must see to `UpdateCardOrder` later.
void LaneController::InsertCardToLane(Ref<Card> card, int index, bool shouldUpdateCardOrder) {
  currentLaneCards.Insert(index, card);
  card->cardSlotType = Card::CardSlotType::laneCard;
  card->currentLane = this;
  card->currentPlayerCardSlot = nullptr;
  card->cardUI->UpdateUI();
  if (shouldUpdateCardOrder) UpdateCardOrder();
}

void LaneController::RemoveCardFromLane(Ref<Card> card) {
  currentLaneCards.Remove(card);
  // The offset changes here only once the lane is empty, so cards that remain keep their slots.
  // The removed card's own `currentLane` still points here until its new place sets it.
  if (currentLaneCards.IsEmpty()) blockedSlotsOffset = lowestCommonBlockedSlotsOffset;
}

void LaneController::UpdateCardOrder() {
  for (int i = 0; i < currentLaneCards.Count(); ++i) {
    const Ref<Card> card = currentLaneCards[i];
    const int position = i + blockedSlotsOffset;
    if (!card) {
      LogError("[LaneController] Null card found in currentLaneCards!");
    } else if (position < 0 || position >= cardSlots.Count()) {
      LogError("[LaneController] " + card->object->name + " has no slot: position " +
               std::to_string(position) + " of " + std::to_string(cardSlots.Count()) + ", offset " +
               std::to_string(blockedSlotsOffset));
    } else {
      // A card on its way into the deck still gets its index, but laying it in a slot would break
      // off its flight.
      if (!card->isFlyingOff) card->cardUI->LieIn(cardSlots[position]);
      card->lanePositionIndex = position;
    }
  }
}

void LaneController::ClearCards() {
  // Runs over a copy, so a change to the lane's list while cards are given back can't disturb the
  // loop.
  for (const Ref<Card>& card : List(currentLaneCards))
    if (card) Pool::Named("Game").GiveBack(card->object);
  currentLaneCards.Clear();
}

void LaneController::ToggleDraggableCards(bool isActive) {
  // All are locked first, or a card that used to be on top would stay draggable beneath a new one.
  for (const Ref<Card>& card : currentLaneCards)
    if (card) card->isDraggable = false;
  if (const Ref<Card> top = TopCard(); isActive && top) top->isDraggable = true;
}

void LaneController::UpdateUI() {
  if (laneDeckText) laneDeckText->SetText(std::to_string(deck.Count()));
}

// ---------------------------------------------------------------- a card moved onto the lane

Ref<SceneObject> LaneController::SlotFor(Ref<Card> card) const {
  if (cardSlots.IsEmpty()) return {};
  // The clamp gives a card beyond the end the last slot: position 4 of four slots becomes 3.
  return cardSlots[Clamp(GetCardPositionIndexInLaneWithOffset(std::move(card)), 0, cardSlots.Count() - 1)];
}

// Touches only this lane's list: whoever calls it must have taken the card out of its former lane.
Co LaneController::CoAddCardToLane(Ref<Card> card, bool wasGlovesMove) {
  if (!IsInPlay(card)) co_return;  // it died while it waited for its turn
  // Taking it out first keeps a card that already lies here from being listed twice. It joins
  // before the flight because `SlotFor` works from its index.
  currentLaneCards.Remove(card);
  currentLaneCards.Add(card);
  card->currentLane = this;
  card->cardSlotType = Card::CardSlotType::laneCard;
  card->currentPlayerCardSlot = nullptr;
  card->cardUI->ToggleDrag(false);
  card->object->SetParent(Game().dragAnchor);  // above the other lanes
  if (const Ref<SceneObject> slot = SlotFor(card)) TweenOnto(card->object, slot, 0.2f)->SetEase(Ease::InSine);
  co_await Seconds(0.2f);
  if (!IsInPlay(card)) co_return;
  if (const Ref<SceneObject> slot = SlotFor(card)) card->cardUI->LieIn(slot);
  if (wasGlovesMove) ShowFx("GLOVE_FX", card);

  // Looked up again, since the list may have changed during the flight. The card below is covered
  // by now, so its sticker is found only with `ignoreCoveredCheck`.
  const int index = currentLaneCards.IndexOf(card);
  if (const Ref<Card> below = index > 0 ? currentLaneCards[index - 1] : Ref<Card>();
      below && below->HasSticker(StickerName::WhenCoveredDecreaseValue, true))
    co_await Stickers().CoDecreaseCardValue(below, StickerName::WhenCoveredDecreaseValue);
  co_await CoItemsAfterEntry(card);
}

// Some items answer, in the order in which they lie on the bar.
Co LaneController::CoItemsAfterEntry(Ref<Card> card) {
  const bool isHeroLane = Board().lanes[1] == Ref<LaneController>(this);
  // A copy, because an item's effect may change the bar while the loop waits for it.
  for (const Ref<InventoryItem>& icon : List(Items().inventoryItems)) {
    if (!IsInPlay(card)) co_return;
    if (!icon) continue;
    const ItemName item = icon->inventoryItemData->inventoryItemName;
    if (!CanUseItem(item)) continue;
    // Knuckles ends the round: with Knuckles before Daggers on the bar only Knuckles answers, the
    // other way round both do.
    if (item == ItemName::Knuckles && isHeroLane && currentLaneCards.Count() >= 2) {
      co_await Items().CoKnuckles(card, this);
      co_return;
    }
    if (item == ItemName::Daggers && isHeroLane && !currentLaneCards.IsEmpty())
      co_await Items().CoDaggers(card);
    // The Torch answers in any lane, but only when the card is the lane's single one.
    if (item == ItemName::Torch && currentLaneCards.Count() == 1 && currentLaneCards.First() == card)
      co_await Items().CoTorch();
  }
}

// ---------------------------------------------------------------- a card dealt into the lane

Co LaneController::CoDealCardToLane(Ref<Card> nextLaneCard, bool ignoreCardActivation) {
  // A side strike may have lifted a card out of the lane (the Hook does), and it comes back.
  co_await Items().CoWaitForStrikes();
  // Read after the wait, or a card still lifted out would be missed and the wrong one pushed.
  const Ref<Card> top = TopCard();
  if (CheckIfCardWillBePushed(top) && !ignoreCardActivation) {
    top->cardUI->ToggleDrag(true);
    co_await Seconds(0.2f);
    // A pushed monster attacks instead of just leaving, and may still be there afterwards. Once
    // the hero is dead it is removed like any other card.
    if (top->isMonsterCard() && !Game().heroIsDead) {
      co_await Board().CoMonsterAutoAttack(top);
      co_await CoReturnSurvivor(nextLaneCard);
      co_await Lesson().CoAfterPush(true);
    } else {
      // Asked before the removal, while the card is still whole. It is true here only when the
      // hero is dead, and then the lesson isn't told.
      const bool wasMonster = top->isMonsterCard();
      co_await top->CoRemoveCard(true, false, false);
      if (!wasMonster) co_await Lesson().CoAfterPush(false);
    }
    co_await Seconds(0.2f);
  }
  // Without a next card the call only pushes. Otherwise every index moves up by one, and the slots
  // are left for a later `UpdateCardOrder`.
  if (nextLaneCard) InsertCardToLane(nextLaneCard, 0, false);
  co_await NextFrame();
}

// A monster that attacked may survive and stay (a guarded boss does), and the lane is still full. Its top
// card then goes back into the deck, or the next card would make one too many.
bool LaneController::MustReturnSurvivor(bool isCardComing) const {
  const bool isFull =
      !currentLaneCards.IsEmpty() && currentLaneCards.Count() + blockedSlotsOffset >= capacity;
  // With no card coming, a full lane with at most two closed slots still gives up its top card.
  // With three closed, a lone monster (1 + 3 = 4) stays, unless the Cloak is owned but can't be
  // used now.
  const bool needsRoom = isCardComing || blockedSlotsOffset <= 2;
  const bool wasCloaked = HasItem(ItemName::Cloak) && !CanUseItem(ItemName::Cloak);
  return isFull && (needsRoom || wasCloaked);
}

Co LaneController::CoReturnSurvivor(Ref<Card> nextLaneCard) {
  if (!MustReturnSurvivor(bool(nextLaneCard))) co_return;
  // Never absent, since a full lane has at least one card by the check above.
  const Ref<Card> survivor = TopCard();
  Board().InsertIntoDeck(survivor->GetCardData());
  co_await survivor->CoReturnToDeckAnimation(1, true);
}
