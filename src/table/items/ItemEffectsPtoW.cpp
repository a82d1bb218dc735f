/*
 * Coroutines for a second group of item effects, which run when coins, blows, draws, reveals or
 * card moves give them cause. Most look for a fitting card first and leave early without one, then
 * call RestItem or ShakeItem and act through shared steps such as CoStrike, CoRevealBy, RaiseValue
 * and PushToBack. Cards that change place must be let go by their old lane or slot before a new
 * one takes them. Strikes that have to be foreseen get target and damage from getters that give
 * the same answer throughout a turn.
 */
#include <algorithm>

#include "gamedata/ListExtensions.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunEvents.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"

// The items from Pike to Whetstone.

using Cards = List<Ref<Card>>;

// Every other coin in sight grows. One that was spent pays again.
Co InventoryController::CoPiggybank(Ref<Card> draggedCard) {
  // The coin in the player's hand is left out, as it is the one being dealt with.
  const Cards coins = Spells().GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card->cardClass == CardClass::coin && card != draggedCard; });
  if (coins.IsEmpty()) co_return;
  RestItem(ItemName::Piggybank);
  // Gathered before any value is raised: after the loop below, a spent coin no longer shows 0 and
  // couldn't be told from the rest. Coins that lie in a lane don't count as spent, whatever their
  // value.
  const Cards spent = coins.Where(
      [](const Ref<Card>& coin) { return coin->GetCardValue() == 0 && coin->currentPlayerCardSlot; });
  for (const Ref<Card>& coin : coins) {
    TrailFromItem(ItemName::Piggybank, coin);
    RaiseValue(coin, AmountOf(ItemName::Piggybank));
  }
  // Asked anew for each coin, because using the one before takes time and may change what is on
  // the table.
  for (const Ref<Card>& coin : spent)
    if (IsInPlay(coin)) co_await CoUseAgain(coin);
}

Co InventoryController::CoPike(Ref<Card> card) {
  co_await CoStrike(ItemName::Pike, card, AmountOf(ItemName::Pike), false);
}

Co InventoryController::CoPocketMirror(int damage) {
  const Ref<Card> target = GetPocketMirrorTarget();
  if (!target) co_return;
  RestItem(ItemName::Pocketmirror);
  // The getter halves the blocked damage but gives no less than 1, so even a tiny block is
  // answered.
  co_await CoStrike(ItemName::Pocketmirror, target, GetPocketMirrorDamage(damage));
}

// One prayer is heard at each draw, among those that make sense.
Co InventoryController::CoPrayerbeads() {
  enum class Boon { Health, Gold, Damage, Backpack };
  const Ref<Card> hero = Board().heroCard;
  const Ref<Card> kept = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  const Cards targets = Spells().GetAllRevealedLaneCards().Where(IsAttackable);
  // Gold needs no condition, so the draw below has something to choose from in any case. With full
  // health, no target in sight and nothing of value in the backpack, it is the certain result.
  List<Boon> boons{Boon::Gold};
  if (hero->health < hero->maxHealth) boons.Add(Boon::Health);
  if (!targets.IsEmpty()) boons.Add(Boon::Damage);
  // An empty backpack and a card without a value both rule this boon out, which is why the case
  // below can use the card without asking again.
  if (kept && kept->CardHasValue()) boons.Add(Boon::Backpack);

  const int amount = AmountOf(ItemName::Prayerbeads);
  ShakeItem(ItemName::Prayerbeads);
  switch (ListExtensions::GetRandom(boons)) {
    case Boon::Health:
      TrailFromItem(ItemName::Prayerbeads, hero);
      Spells().HealHeroForAmount(amount);
      break;
    case Boon::Gold:
      TrailFromItem(ItemName::Prayerbeads, hero);
      co_await Game().CoCoinCollectAnimation(hero, amount, false);
      break;
    case Boon::Damage:
      co_await CoStrike(ItemName::Prayerbeads, ListExtensions::GetRandom(targets), amount);
      break;
    case Boon::Backpack:
      TrailFromItem(ItemName::Prayerbeads, kept);
      RaiseValue(kept, amount);
      // A used-up card that has been given value again is put to use at once.
      if (kept->isConsumed) co_await CoUseAgain(kept);
      break;
  }
  co_await NextFrame();
}

Co InventoryController::CoReveal(Ref<Card> card) {
  co_await card->cardUI->CoToggleCardSide(true, 1, 0.2f, false);
  co_await NextFrame();
}

// The weapon comes back, as much weaker as its victim was strong.
Co InventoryController::CoScabbard(Ref<Card> attackingCard, int newValue) {
  RestItem(ItemName::Scabbard);
  ChangeValue(attackingCard, newValue);
  // Without a slot the weapon has no place to return to, so it only takes its new value. With one,
  // the drag look is ended first and the slot takes the card in again.
  if (const Ref<PlayerCardSlot> slot = attackingCard->currentPlayerCardSlot) {
    attackingCard->cardUI->ToggleDrag(false);
    co_await slot->CoAddCardToSlot(attackingCard);
  }
  TrailFromItem(ItemName::Scabbard, attackingCard);
  co_await NextFrame();
}

Co InventoryController::CoShoulderpads(Ref<Card> targetCard) {
  // Index 0 is the back of the lane, so a card there can't be pushed further and the item isn't
  // spent on it. A card at 1 or above has at least one behind it.
  if (const Ref<LaneController> lane = targetCard->currentLane;
      lane && lane->currentLaneCards.IndexOf(targetCard) > 0) {
    RestItem(ItemName::Shoulderpads);
    Bounce(targetCard);
    TrailFromItem(ItemName::Shoulderpads, targetCard);
    PushToBack(targetCard);
    co_await CoMeetBola(targetCard);
  }
  co_await NextFrame();
}

// In the lane above the slot that a card was put into.
Co InventoryController::CoSmokebomb(Ref<PlayerCardSlot> playerCardSlot) {
  // The slot's type serves as an index into the lanes, so the order of the slot types and that of
  // the lanes have to match. Changing one alone would smoke out the wrong lane.
  const Ref<LaneController> lane = Board().lanes[int(playerCardSlot->playerCardSlotType)];
  // A lone card is top and back at once, so there would be nothing to swap.
  if (lane->currentLaneCards.Count() < 2) co_return;
  RestItem(ItemName::Smokebomb);
  // Held on to before the push, since afterwards another card is on top and the bounce and the
  // Bola belong to this one.
  const Ref<Card> top = lane->TopCard();
  TrailFromItem(ItemName::Smokebomb, top);
  Bounce(top);
  PushToBack(top);
  co_await CoMeetBola(top);
  co_await NextFrame();
}

// A monster that goes lights up what lies behind it.
Co InventoryController::CoSoulFlame(Ref<Card> card) {
  if (!card->isMonsterCard() || !card->currentLane) co_return;
  // The dying monster may still be in the list of its lane and must not be counted among those
  // behind it.
  const Cards hidden = card->currentLane->currentLaneCards.Where(
      [&](const Ref<Card>& other) { return other->isHidden && other != card; });
  if (hidden.IsEmpty()) co_return;
  RestItem(ItemName::Soulflame);
  co_await CoRevealBy(ItemName::Soulflame, hidden);
  // Turned-up cards can change what the player may pick up, so this is worked out again.
  Board().UpdateDraggableCards();
}

Co InventoryController::CoStringofears() {
  if (const Ref<Card> target = GetStringOfEarsTarget()) {
    ShakeItem(ItemName::Stringofears);
    co_await CoStrike(ItemName::Stringofears, target, AmountOf(ItemName::Stringofears));
  }
  co_await NextFrame();
}

// Finds a monster in the dark.
Co InventoryController::CoTorch() {
  // Hidden isn't enough: the monster must also be covered by another card.
  const Cards monsters = GetAllDungeonCards().Where(
      [](const Ref<Card>& card) { return card->isHidden && card->isMonsterCard() && card->IsCovered(); });
  if (monsters.IsEmpty()) co_return;
  RestItem(ItemName::Torch);
  const Ref<Card> found = ListExtensions::GetRandom(monsters);
  // Turned up before the blow lands, so that the player sees who is hit.
  co_await CoRevealBy(ItemName::Torch, {found});
  co_await CoHit(found, AmountOf(ItemName::Torch), true);
}

// The monster is caught in an empty hand, where it blocks like a shield.
Co InventoryController::CoTrap(Ref<Card> attackingCard) {
  const Ref<PlayerCardSlot> left = Board().GetPlayerCardSlot(SlotType::leftHand);
  const Ref<PlayerCardSlot> right = Board().GetPlayerCardSlot(SlotType::rightHand);
  // With both hands full there is nowhere to put the monster. It is removed as usual and the item
  // isn't rested.
  if (left->currentCard && right->currentCard)
    co_return co_await attackingCard->CoRemoveCard(false, false, false);
  RestItem(ItemName::Trap);
  // The monster may come from a lane or from a slot, so each is asked in turn. It must be out of
  // its old place before a hand takes it.
  if (attackingCard->currentLane) attackingCard->currentLane->RemoveCardFromLane(attackingCard);
  if (attackingCard->currentPlayerCardSlot) attackingCard->currentPlayerCardSlot->currentCard = nullptr;
  attackingCard->object->SetParent(Game().dragAnchor);
  attackingCard->cardUI->ToggleDrag(true);
  TrailFromItem(ItemName::Trap, attackingCard);
  co_await Seconds(0.3f);
  // The left hand is taken whenever it is free, the right one only if the left is full.
  co_await (left->currentCard ? right : left)->CoAddCardToSlot(attackingCard);
  attackingCard->cardUI->ToggleDrag(false);
  // A caught monster stays fixed in the hand unless the player also owns the Spikes.
  attackingCard->isDraggable = HasItem(ItemName::Spikes);
  if (CanUseItem(ItemName::Belt)) co_await CoBelt();
  // Raised last, so that listeners find the monster lying in its slot and the Belt already dealt
  // with.
  RunEvents::OnMonsterInHand.Raise(attackingCard);
}

Co InventoryController::CoVoucher() {
  RestItem(ItemName::Voucher);
  TrailFromItem(ItemName::Voucher, Board().heroCard);
  Spells().HealHeroForAmount(AmountOf(ItemName::Voucher));
  co_await NextFrame();
}

Co InventoryController::CoWhetstone(Ref<LaneController> targetLane, Held<Card> swordCard) {
  // Each neighbour takes half the sword's value, rounded up and at least 1: a sword of 5 deals 3,
  // and one of 1 still deals 1.
  const List<WhetstoneTargetData> targets = GetWhetstoneTargetData(swordCard->value, targetLane);
  if (targets.IsEmpty()) co_return;
  ShakeItem(ItemName::Whetstone);
  // Gathered first and then awaited as one group, so the effect ends when the last of the strikes
  // has ended.
  List<Co> strikes;
  for (const auto& [target, damage] : targets) strikes.Add(CoStrike(ItemName::Whetstone, target, damage));
  co_await Game().CoWaitForAllCoroutines(std::move(strikes));
}
