/*
 * Coroutines that carry out single item effects on the table. The usual path is to choose a card,
 * call RestItem or ShakeItem for the item, send a trail and then heal, strike, reveal, move or
 * strengthen. Where a search finds no card, the effect mostly ends without touching the item.
 * Elixir and Flask take their targets from getters that depend on the turn, while the others that
 * choose a card draw it by chance.
 */
#include "gamedata/ListExtensions.h"
#include "platform/motion/Tween.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// The items from Elixir to Oil.

using Cards = List<Ref<Card>>;

// Health that the hero has no room for.
Co InventoryController::CoElixir(int damage) {
  // The getter leaves out cards whose value is 0 and gives null when nobody remains. The damage is
  // then dropped, but the frame at the end still passes.
  if (const Ref<Card> target = GetRevealedAttackableCard()) {
    ShakeItem(ItemName::Elixir);
    co_await CoStrikeAside(ItemName::Elixir, target, damage);
  }
  co_await NextFrame();
}

Co InventoryController::CoEye() {
  Cards hidden = GetAllDungeonCards().Where(IsHidden);
  Cards seen;
  while (seen.Count() < 2 && !hidden.IsEmpty()) seen.Add(ListExtensions::TakeRandom(hidden));
  // The leading colons matter: within this class the bare name means the member that turns over
  // one card. The list holds two cards at most, and fewer when fewer were hidden.
  co_await ::CoReveal(seen, "REVEAL_CARD_FX");
}

// Half the killing blow, whatever the victim had left.
Co InventoryController::CoFang(int damage) {
  RestItem(ItemName::Fang);
  TrailFromItem(ItemName::Fang, Board().heroCard);
  Spells().HealHeroForAmount(HalfOf(damage));
  co_await NextFrame();
}

Co InventoryController::CoFlask() {
  // The held card can't be the target, as the getter leaves it out.
  if (const Ref<Card> target = GetFlaskTargetCard())
    co_await CoStrikeAside(ItemName::Flask, target, AmountOf(ItemName::Flask));
}

Co InventoryController::CoGoblet() {
  TrailFromItem(ItemName::Goblet, Board().heroCard);
  ShakeItem(ItemName::Goblet);
  Spells().HealHeroForAmount(AmountOf(ItemName::Goblet));
  co_await NextFrame();
}

// Pulls a hidden item out of another lane and lays it on top.
Co InventoryController::CoHook(Ref<LaneController> targetCardLane) {
  const Cards candidates = GetHookTargets(targetCardLane);
  if (!candidates.IsEmpty()) {
    RestItem(ItemName::Hook);
    const Ref<Card> hooked = ListExtensions::GetRandom(candidates);
    // Kept before the removal, because the card goes back into this same lane at the end, and by
    // then it has been taken out.
    const Ref<LaneController> lane = hooked->currentLane;
    lane->RemoveCardFromLane(hooked);
    lane->UpdateCardOrder();
    hooked->object->SetParent(Game().dragAnchor);
    TweenPosition(hooked->object, PlaceOf(hooked) + Vector3(0, 0.5f), 0.3f)->SetEase(Ease::OutSine);
    hooked->cardUI->ToggleDrag(true);
    TrailFromItem(ItemName::Hook, hooked);
    co_await Seconds(0.5f);
    co_await ::CoReveal({hooked}, "REVEAL_CARD_FX");
    co_await Seconds(0.2f);
    hooked->cardUI->ToggleDrag(false);
    // The count is read after the removal, so it is the index just past the last card: with three
    // cards left the hooked one goes in at 3. The end of the list is the top of the lane.
    lane->InsertCardToLane(hooked, lane->currentLaneCards.Count(), true);
  }
  // Done even when there was nothing to hook.
  Board().UpdateDraggableCards();
}

// No item of the bar sounds it yet: halves a card and hushes the Crossbow.
Co InventoryController::CoHorn(Ref<Card> targetCard) {
  const int before = targetCard->GetCardValue();
  // Whole-number division rounds down: a 7 becomes 3, and the floater shows the 4 that were lost.
  ChangeValue(targetCard, before / 2);
  Game().CreateUIParticle("UIAttackParticle", PlaceOf(targetCard));
  ShowFloater(targetCard, Floater::FloaterIconType::damage, before - before / 2);
  Board().revealedMonsterCards = 0;
  co_await NextFrame();
}

Co InventoryController::CoKnuckles(Ref<Card> frontCard, Ref<LaneController>) {
  RestItem(ItemName::Knuckles);
  Bounce(frontCard);
  PushToBack(frontCard);
  TrailFromItem(ItemName::Knuckles, frontCard);
  // Comes after the push, so that the card is already at the back when this runs.
  co_await CoMeetBola(frontCard);
  co_await NextFrame();
}

Co InventoryController::CoLookinglass(Ref<LaneController> targetLane) {
  if (targetLane->currentLaneCards.IsEmpty()) co_return;
  RestItem(ItemName::Lookinglass);
  const Cards hidden = targetLane->currentLaneCards.Where(IsHidden);
  co_await CoRevealBy(ItemName::Lookinglass, hidden);
}

Co InventoryController::CoMushroom(int overheal) {
  const Ref<Card> held = Game().currentlyDraggedCard;
  // The card in the player's hand is left out, so the overheal goes to another revealed item or to
  // nobody.
  const Cards items = Spells().GetAllRevealedLaneCards().Where(
      [&](const Ref<Card>& card) { return card != held && card->IsItemCard(); });
  if (!items.IsEmpty()) {
    RestItem(ItemName::Mushroom);
    const Ref<Card> grown = ListExtensions::GetRandom(items);
    TrailFromItem(ItemName::Mushroom, grown);
    RaiseValue(grown, overheal);
  }
  co_await NextFrame();
}

// Something slips out of a hand into the empty backpack, and is the better for it.
Co InventoryController::CoOil() {
  const Ref<PlayerCardSlot> backpack = Board().GetPlayerCardSlot(SlotType::backpack);
  // Checked first: the oiled card needs the backpack free, and nothing is moved out of the way for
  // it.
  if (backpack->currentCard) co_return;
  const Cards held =
      Spells().GetAllPlayerSlotCards().Where([](const Ref<Card>& card) { return card->IsItemCard(); });
  if (held.IsEmpty()) co_return;
  const Ref<Card> oiled = ListExtensions::GetRandom(held);
  // The slot and the card point at each other, so both links are cut before the backpack takes the
  // card. Otherwise the old hand would still count as full.
  oiled->currentPlayerCardSlot->currentCard = nullptr;
  oiled->currentPlayerCardSlot = nullptr;
  oiled->object->SetParent(Game().dragAnchor);
  oiled->cardUI->ToggleDrag(true);
  co_await Seconds(0.4f);
  co_await backpack->CoAddCardToSlot(oiled);
  oiled->cardUI->ToggleDrag(false);
  RaiseValue(oiled, AmountOf(ItemName::Oil));
  TrailFromItem(ItemName::Oil, oiled);
  co_await Seconds(0.2f);
  oiled->isDraggable = true;
  // A card that was used up has just gained value, so it is put to use once more, after it has
  // settled in the backpack.
  if (oiled->isConsumed) co_await CoUseAgain(oiled);
}
