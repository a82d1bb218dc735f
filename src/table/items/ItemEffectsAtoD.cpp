/*
 * Carries out the effects of these items on the board. An effect finds its cards, puts the item to
 * rest where it has a cooldown, shows a trail or effect, and then changes values or strikes
 * through the shared spell steps. Belt, Collar, Cursedcoin and Daggers look for a target before
 * RestItem, so they aren't spent on nothing. Many steps wait, and the board can change meanwhile;
 * what is needed later is therefore read beforehand or checked again.
 */
#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Json.h"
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

// The items from Anvil to Daggers. Whoever starts an item's effect has asked whether the hero can use it.

using Cards = List<Ref<Card>>;

namespace {
Co CoShowForged(Ref<Card> card) {
  co_await CoLetSee(0.2f);  // until it lies in its lane
  ShowFx("INCREASE_CARD_VALUE_FX", card);
  TrailFromItem(ItemName::Blacksmithhammer, card);
}
}  // namespace

// Every sword is forged once.
Co InventoryController::CoAnvil(Ref<Card> swordCard) {
  // The mark is on the card, not on the item: the Anvil doesn't rest here and can serve the next
  // sword at once.
  if (!swordCard->hasAnvil) {
    RaiseValue(swordCard, AmountOf(ItemName::Anvil));
    swordCard->hasAnvil = true;
    TrailFromItem(ItemName::Anvil, swordCard);
    ShakeItem(ItemName::Anvil);
  }
  co_await NextFrame();
}

// A bite for each monster that turns up.
void InventoryController::EatApple() {
  const Ref<Card> hero = Board().heroCard;
  const int heal = AmountOf(ItemName::Apple);
  Board().HealHeroWithOverhealReturn(heal, false);
  TrailFromItem(ItemName::Apple, hero);
  ShakeItem(ItemName::Apple);
  ShowHeal(hero, heal);
  ShowFx("GAIN_HEALTH_FX", hero);
}

Co InventoryController::CoBait() {
  // An empty backpack or a card that isn't a monster ends it without a strike.
  const Ref<Card> kept = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (kept && kept->isMonsterCard()) co_await CoStrike(ItemName::Bait, kept, AmountOf(ItemName::Bait));
}

// Two of a kind in the hands strike at all that can be seen.
Co InventoryController::CoBelt() {
  const Ref<Card> left = Board().GetPlayerCardSlot(SlotType::leftHand)->currentCard;
  const Ref<Card> right = Board().GetPlayerCardSlot(SlotType::rightHand)->currentCard;
  // Only the card class is compared, so two cards of one class match whatever their values.
  if (!left || !right || left->cardClass != right->cardClass) co_return;
  const Cards targets = Spells().GetAllRevealedLaneCards().Where(IsAttackable);
  if (targets.IsEmpty()) co_return;
  RestItem(ItemName::Belt);
  co_await CoStrikeAll(ItemName::Belt, targets, AmountOf(ItemName::Belt));
}

// What lay in the backpack is forged and makes room for the next card.
Co InventoryController::CoBlacksmithhammer(Ref<PlayerCardSlot> backpack) {
  // The caller must make sure that the backpack holds a card, for it is used without a check.
  RestItem(ItemName::Blacksmithhammer);
  const Ref<Card> card = backpack->currentCard;
  // The slot is freed before the first wait, so the next card can go in while the old one is still
  // moving.
  backpack->currentCard = nullptr;
  card->object->SetParent(Game().dragAnchor);
  RaiseValue(card, AmountOf(ItemName::Blacksmithhammer), nullptr);
  // Not awaited: the card looks for its lane at once, while the effect holds back until it has got
  // there.
  Start(card, CoShowForged(card));
  // If no lane takes the card, it is destroyed.
  if (!SlipIntoAnyLane(card)) co_return co_await CoDestroy(card);
  MakeFresh(card);
  card->isDraggable = true;
  co_await Seconds(0.1f);
}

// A small copy of what the backpack holds.
Co InventoryController::CoBluePrint(Ref<Card> targetCard) {
  if (!targetCard->IsItemCard()) co_return;
  TrailFromItem(ItemName::Blueprint, targetCard);
  ShakeItem(ItemName::Blueprint);
  // A clone, so that the new value of 3 doesn't reach the card in the backpack.
  const Held<CardData> data = Clone(targetCard->GetCardData());
  data->value = AmountOf(ItemName::Blueprint);
  const Ref<Card> copy = NewCard(data, PlaceOf(targetCard) + Vector3(0, 0.5f));
  co_await CoAppear(copy);
  copy->cardUI->ToggleCardSide(false);
  co_await Seconds(0.6f);

  // Chosen only after the copy has been shown, so it fits the lanes as they are by then. Without
  // an open lane the copy is destroyed.
  const Ref<LaneController> lane = AnyOpenLane();
  if (!lane) co_return co_await CoDestroy(copy);
  TweenPosition(copy->object, lane->cardSlots.First()->Position(), 0.5f)->SetEase(Ease::InOutSine);
  // A little longer than the flight of 0.5 seconds, so the copy has arrived when the lane takes it
  // over.
  co_await Seconds(0.55f);
  lane->InsertCardToLane(copy, 0, true);
  copy->cardUI->ToggleDrag(false);
  Bounce(copy);
}

// Half of what is used up goes to another item.
Co InventoryController::CoBroom(Ref<Card> targetCard, std::function<void(bool)> CardWasBroomed) {
  RestItem(ItemName::Broom);
  TrailFromItem(ItemName::Broom, targetCard);
  co_await Seconds(0.3f);
  // Whole numbers: a value of 5 passes on 2, and a value of 1 gives 0, so nothing is passed on.
  const int half = targetCard->GetCardValue() / 2;
  const Cards heirs = Spells().GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != targetCard && !card->isHidden && card->IsItemCard(); });
  const bool isPassedOn = half >= 1 && !heirs.IsEmpty();
  if (isPassedOn) {
    const Ref<Card> heir = ListExtensions::GetRandom(heirs);
    Game().DisplayTrail(targetCard->object, heir->object);
    RaiseValue(heir, half, nullptr);
    co_await Seconds(0.3f);
  }
  // The caller learns whether an heir got something before the used card is destroyed, not after.
  CardWasBroomed(isPassedOn);
  co_await CoDestroy(targetCard);
}

// The deadly blow misses, what is too much of it hits another card, and the monster finds itself elsewhere.
Co InventoryController::CoCloak(Ref<Card> monsterCard, int damage) {
  RestItem(ItemName::Cloak);
  const Ref<Card> hero = Board().heroCard;
  // With 5 health, a blow of 7 leaves 2 for another card; a blow of exactly 5 leaves 0 and no
  // second hit.
  const int excess = damage - hero->health;
  ShowFx("CLOAK_FX", hero);
  if (excess >= 1) co_await CoHit(GetCloakTargetCard(monsterCard), excess, true);
  // The hit before this is awaited, and the monster may have left the board during it.
  if (!IsInPlay(monsterCard)) co_return;

  // It must leave its old lane or slot before it gets a new one, or it would be listed in both
  // places.
  if (monsterCard->currentLane) monsterCard->currentLane->RemoveCardFromLane(monsterCard);
  if (monsterCard->currentPlayerCardSlot) monsterCard->currentPlayerCardSlot->currentCard = nullptr;
  co_await Board().CoCheckForHiddenCard();
  if (!SlipIntoAnyLane(monsterCard)) {
    // With no room in the lanes, only its data goes back into the deck, and the card on the table
    // is removed.
    Board().InsertIntoDeck(monsterCard->GetCardData());
    co_await monsterCard->CoRemoveCard(false, true, false);
  }
  co_await NextFrame();
}

// What hurts the hero hurts somebody else too.
Co InventoryController::CoCollar(Ref<Card> attackingCard, int damage) {
  // Found before RestItem: without a target the Collar stays ready. The target takes the same
  // damage that is passed in.
  const Ref<Card> target = GetCollarTargetCard(attackingCard);
  if (!target) co_return;
  RestItem(ItemName::Collar);
  co_await CoStrikeAside(ItemName::Collar, target, damage);
}

Co InventoryController::CoContract() {
  RestItem(ItemName::Contract);
  TrailFromItem(ItemName::Contract, Board().heroCard);
  co_await Game().CoCoinCollectAnimation(Board().heroCard, AmountOf(ItemName::Contract), false);
  co_await NextFrame();
}

// Every third monster that turns up draws a bolt. The icon counts them.
Co InventoryController::CoCrossbow(Ref<Card>) {
  const auto showCount = [this] {
    for (const Ref<InventoryItem>& icon : inventoryItems) icon->UpdateCounter();
  };
  // Shows the full count of 3 before it is reset. The icon then keeps the 3 until the bolt has
  // struck, when the last call shows the new count.
  showCount();
  if (Board().revealedMonsterCards != monstersPerBolt) co_return;
  // Reset before any wait, so monsters revealed while the bolt flies count towards the next one.
  // The count is used up even if there is no target.
  Board().revealedMonsterCards = 0;
  const Cards targets = Spells().GetAllRevealedLaneCards().Where(IsAttackable);
  if (!targets.IsEmpty()) {
    const Ref<Card> target = ListExtensions::GetRandom(targets);
    ShowFx("BOLT_FX", target);
    TrailFromItem(ItemName::Crossbow, target);
    co_await Seconds(0.36f);
    PlaySound(SoundName::CrossBowFx);
    co_await CoHit(target, AmountOf(ItemName::Crossbow));
    co_await Board().CoCheckForHiddenCard();
  }
  showCount();
}

Co InventoryController::CoCursedCoin() {
  if (const Ref<Card> target = GetCursedCoinTarget()) {
    RestItem(ItemName::Cursedcoin);
    co_await CoStrike(ItemName::Cursedcoin, target, AmountOf(ItemName::Cursedcoin));
  }
  co_await NextFrame();
}

// A coin thrown at a monster: it pays, it hurts, and what is too much of it hurts the neighbours.
Co InventoryController::CoCursedRing(Ref<Card> targetCard, Ref<Card> coinCard) {
  RestItem(ItemName::Ring);
  const int coinValue = coinCard->value;
  // Must be worked out before the strike, which can change the monster's value. If 9 damage is
  // left after the modifications and the monster has 6, the excess is 3.
  const int excess =
      Board().GetDamageAfterModificationsAgainstTargetCard(coinValue, targetCard, true) - targetCard->value;
  // Kept for the neighbours, since the target may have left its lane once it has been struck.
  const Ref<LaneController> lane = targetCard->currentLane;
  co_await Game().CoCoinCollectAnimation(Board().heroCard, coinValue, false);
  co_await CoStrike(ItemName::Ring, targetCard, coinValue);
  if (excess >= 1)
    co_await CoStrikeAll(ItemName::Ring, GetAttackableTopCardsInAdjacentLanes(lane).Where(IsRevealed),
                         excess);
  // The coin goes last, after its value has been paid out and has struck.
  co_await Board().CoConsumeCard(coinCard, false);
  co_await coinCard->CoRemoveCard(false, false, false);
  co_await Board().CoPerfomCardAction();
}

Co InventoryController::CoDaggers(Ref<Card> frontCard) {
  // A front card that can't be attacked leaves the Daggers ready for another time.
  if (frontCard->isAttackable) {
    RestItem(ItemName::Daggers);
    ShowFx("DAGGER_FX", frontCard);
    TrailFromItem(ItemName::Daggers, frontCard);
    co_await Seconds(0.15f);
    co_await CoHit(frontCard, AmountOf(ItemName::Daggers), true);
    co_await Board().CoCheckForHiddenCard();
  }
  co_await NextFrame();
}
