/*
 * Paints and clears the hints on the table for the card in `draggedCard`. ToggleDragPreview(true)
 * picks a painter by where that card lies: in a lane, in the backpack slot, or anywhere else. The
 * painters walk the lanes and the four player slots, dimming cards and tinting slot icons. What
 * they painted is recorded nowhere, so ToggleDragPreview(false) resets every card in the lanes
 * that isn't hidden and all four slots. `draggedCard` is read unchecked while painting and must be
 * set before the preview is turned on.
 */
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/DragInteractionController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

// Where a held card may go: what can't take it is dimmed, and an empty slot that can is lit. It is advice:
// the board's moves decide.

namespace {

enum class Hint { None, Dimmed, Lit };
constexpr const char *restingSlot = "#37271F", *litSlot = "#A98269";

List<Ref<PlayerCardSlot>> Slots() {
  return List<SlotType>{SlotType::leftHand, SlotType::rightHand, SlotType::hero, SlotType::backpack}.Select(
      [](SlotType type) { return Board().GetPlayerCardSlot(type); });
}

void Dim(const Ref<Card>& card) { card->cardUI->ToggleCardOverlay(true, 0.5f); }
void Undim(const Ref<Card>& card) { card->cardUI->ToggleCardOverlay(false); }
void Tint(const Ref<PlayerCardSlot>& slot, const char* color) {
  TweenColor(slot->slotIcon, Color::FromHex(color), 0.2f)->SetEase(Ease::OutSine);
}
// Dimmed may only be given for a slot that holds a card, because Dim goes straight to the card's
// UI. Both rule functions below keep to this.
void Show(Hint hint, const Ref<PlayerCardSlot>& slot) {
  if (hint == Hint::Dimmed) Dim(slot->currentCard);
  if (hint == Hint::Lit) Tint(slot, litSlot);
}

Hint ForLaneCard(const Ref<Card>& held, const PlayerCardSlot& slot) {
  const Ref<Card> lying = slot.currentCard;
  const bool isHero = slot.playerCardSlotType == SlotType::hero;
  const bool isBackpack = slot.playerCardSlotType == SlotType::backpack;
  switch (held->cardClass) {
    case CardClass::monster: {
      // An empty slot takes a monster only with the Bait, and then only the backpack: the empty
      // hands stay unlit.
      if (!lying) return isBackpack && HasItem(ItemName::Bait) ? Hint::Lit : Hint::None;
      const bool isFoe = lying->isMonsterCard() || lying->cardClass == CardClass::shield;
      // A hand that holds a shield or another monster stays bright, while one with a sword is
      // dimmed. The same shield in the backpack is dimmed too, since only hands count here.
      return isHero || (slot.IsHand() && isFoe) ? Hint::None : Hint::Dimmed;
    }
    case CardClass::obstacle:
      return lying && !isHero ? Hint::Dimmed : Hint::None;
    case CardClass::chest:
      return lying ? Hint::Dimmed : isBackpack ? Hint::Lit : Hint::None;
    // Every class not named above comes here, so a new one lights any empty slot until it gets its
    // own case.
    default:
      return lying ? Hint::Dimmed : Hint::Lit;
  }
}

Hint ForBackpackCard(const Ref<Card>& held, const PlayerCardSlot& slot) {
  const Ref<Card> lying = slot.currentCard;
  if (held->isMonsterCard())
    return lying && slot.IsHand() && lying->cardClass != CardClass::shield ? Hint::Dimmed : Hint::None;
  // The held card can still be the `currentCard` of its slot, and it must not be dimmed as if it
  // were in its own way.
  if (lying) return lying == held ? Hint::None : Hint::Dimmed;
  const bool isOpen = slot.playerCardSlotType != SlotType::backpack && held->cardClass != CardClass::chest;
  return isOpen ? Hint::Lit : Hint::None;
}

}  // namespace

// The lane's list may still contain the held card, which has to stay bright.
void DragInteractionController::DisableCardsInLane(Ref<LaneController> lane) {
  for (const Ref<Card>& other : lane->currentLaneCards)
    if (!other->isHidden && other != draggedCard) Dim(other);
}

void DragInteractionController::ToggleDragPreview(bool isActive) {
  if (isActive) {
    const Ref<PlayerCardSlot> from = draggedCard->currentPlayerCardSlot;
    if (draggedCard->cardSlotType == Card::CardSlotType::laneCard)
      PreviewFromLane();
    else if (from && from->playerCardSlotType == SlotType::backpack)
      PreviewFromBackpack();
    else
      PreviewFromHand();
    return;
  }
  for (const Ref<LaneController>& lane : Board().lanes)
    for (const Ref<Card>& other : lane->currentLaneCards)
      if (!other->isHidden) Undim(other);
  for (const Ref<PlayerCardSlot>& slot : Slots()) {
    // A consumed card is dim at rest, so it is dimmed again here. This also takes back the Undim
    // that PreviewSpell may have given it.
    if (const Ref<Card> lying = slot->currentCard) lying->isConsumed ? Dim(lying) : Undim(lying);
    Tint(slot, restingSlot);
  }
}

void DragInteractionController::PreviewFromLane() {
  const CardClass held = draggedCard->cardClass;
  if (held == CardClass::hero || held == CardClass::currency || held == CardClass::treasure) return;
  const bool hasGloves = CanUseItem(ItemName::Gloves);
  const bool isRinged = held == CardClass::coin && CanUseItem(ItemName::Ring);
  for (const Ref<LaneController>& lane : Board().lanes) {
    const Ref<Card> top = lane->TopCard();
    // A coin with the Ring leaves a lane with a monster on top bright, even when that lane has no
    // space. An empty lane has nothing to dim.
    if (!top || (isRinged && top->isMonsterCard())) continue;
    // A full lane is dimmed in any case. One with space and a monster on top is dimmed without the
    // Gloves and stays bright with them.
    if (!lane->HasSpaceForCard() || (top->isMonsterCard() && !hasGloves)) DisableCardsInLane(lane);
  }
  for (const Ref<PlayerCardSlot>& slot : Slots()) Show(ForLaneCard(draggedCard, *slot), slot);
}

void DragInteractionController::PreviewFromBackpack() {
  for (const Ref<LaneController>& lane : Board().lanes) DisableCardsInLane(lane);
  for (const Ref<PlayerCardSlot>& slot : Slots()) Show(ForBackpackCard(draggedCard, *slot), slot);
}

void DragInteractionController::PreviewFromHand() {
  const CardClass held = draggedCard->cardClass;
  // A monster held from a player slot is treated like a shield.
  const bool isShield = held == CardClass::shield || held == CardClass::monster;
  if (held == CardClass::spell) PreviewSpell();
  if (held == CardClass::sword || isShield) {
    // A sword dims the lanes whose top card can't be attacked. A shield does so only with the
    // Spikes; without them the lanes are left as they are.
    if (held == CardClass::sword || HasItem(ItemName::Spikes))
      for (const Ref<LaneController>& lane : Board().lanes)
        if (const Ref<Card> top = lane->TopCard(); top && !top->isAttackable) DisableCardsInLane(lane);
    for (const Ref<PlayerCardSlot>& slot : Slots())
      if (slot->currentCard && slot->currentCard != draggedCard) Dim(slot->currentCard);
  }
  const Ref<PlayerCardSlot> backpack = Board().GetPlayerCardSlot(SlotType::backpack);
  if (HasItem(ItemName::Bottomlessbag) && !backpack->currentCard) Tint(backpack, litSlot);
}

// A spell is for the hero, for any lane, or for certain cards; a variant's bonus can always be cast on the
// hero.
void DragInteractionController::PreviewSpell() {
  const bool isPlain = draggedCard->cardUI->currentCardVariant == CardUI::CardVariant::normal;
  const bool isForHero = isPlain && Spells().CanSpellBeUsedOnHero(draggedCard);
  const SpellTargetInfo targets =
      isForHero ? SpellTargetInfo() : Spells().GetTargetCardsForSpell(draggedCard);
  for (const Ref<LaneController>& lane : Board().lanes)
    for (const Ref<Card>& other : lane->currentLaneCards)
      if (!other->isHidden && !targets.canTargetAllLanes && !targets.targetCards.Contains(other)) Dim(other);

  for (const Ref<PlayerCardSlot>& slot : Slots()) {
    const Ref<Card> lying = slot->currentCard;
    if (!lying) continue;
    // `targetCards` counts for the player slots only if the spell doesn't reach all lanes. One
    // that does leaves the cards in the hands and the backpack dimmed.
    const bool isTarget = !targets.canTargetAllLanes && targets.targetCards.Contains(lying);
    if (lying != draggedCard && slot->playerCardSlotType == SlotType::hero) {
      if (isPlain && !isForHero) Dim(lying);
    } else if (lying != draggedCard && !isTarget) {
      // What gets past this branch is the held card itself or a target outside the hero's slot, so
      // only those can lose the dimming of a consumed card below.
      Dim(lying);
    } else if (lying->isConsumed) {
      Undim(lying);  // it can be used all the same
    }
  }
}
