/*
 * Carries out on the real cards what a blow, a heal or a leaving card brings with it, and shows
 * nothing. `Strike` goes through `Wound` to `Answer`, which may end in `Leave` or `ReturnToDeck`,
 * and these can wake items that strike again. An item that has to rest does so before its blow
 * falls, so its own blow can't set it off once more. As a step may kill the card or the hero, both
 * are asked about again along the way. Cards and stickers made here are held in `copies`.
 */
#include "table/warning/DeathWarningReplay.h"

#include <algorithm>

#include "playerdata/GameDataManager.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/spells/StickerAbilityController.h"
#include "table/spells/StickerController.h"

// The phrases: what a blow, a heal or a card's end brings with it. The order is that of BoardFights.cpp and
// of the items' effects.

using Cards = List<Ref<Card>>;
using enum StickerData::StickerName;

DeathWarningReplay::DeathWarningReplay(CardActionStatus move, AllDice& dice)
    : move(std::move(move)), dice(dice) {}

// ---------------------------------------------------------------- items

void DeathWarningReplay::Rest(ItemName item) const {
  // Listed once at most, so that the single `Remove` in `Leave` is enough to wake the Deathmark.
  if (!Items().itemsOnCooldown.Contains(item)) Items().itemsOnCooldown.Add(item);
}

void DeathWarningReplay::WakeItems() const { Items().itemsOnCooldown.Clear(); }

// `MeetMonster` serves these two; without them `TurnUp` makes no monster.
static bool IsMonsterWelcome() { return HasItem(ItemName::Apple) || HasItem(ItemName::Crossbow); }

// Beside enough monsters another one hardly ever comes.
void DeathWarningReplay::TurnUp() {
  const bool isMonsterRare =
      Board().HasEnoughMonstersOnTop() && Spells().GetAllLaneCards().CountOf(IsHidden) > 1;
  TurnUp(Spells().GetAllTopCards().Where(IsHidden), isMonsterRare);
}

// What turns up can be struck or not: that decides whom the items pick. What else it is, nobody knows. Where
// an item is glad of a monster it may be one, if only the weakest: that strikes, too, when it is pushed out.
void DeathWarningReplay::TurnUp(const Cards& hidden, bool isMonsterRare) {
  for (const Ref<Card>& card : hidden) {
    const bool canBeStruck = dice.Throw(2) == 1;
    // Where one is welcome, half of the cards become monsters; where they are rare, 1/2 * 1/6 = 1
    // in 12. The second die is thrown only when it matters, because every die multiplies the
    // plays.
    const bool isMonster = canBeStruck && IsMonsterWelcome() && (!isMonsterRare || dice.Throw(6) == 0);
    if (isMonster)
      Become(card, CardClass::monster, 1);
    else
      Become(card, canBeStruck ? CardClass::obstacle : CardClass::coin, 5);
    // After `Become`, which sets it to false.
    card->isAttackable = canBeStruck;
    card->isHidden = false;
    if (isMonster) MeetMonster();
  }
}

void DeathWarningReplay::LightUp(const Ref<LaneController>& lane, ItemName item) {
  // A card that lay in a slot has no lane to light up. Without a hidden card the item isn't used
  // and needs no rest.
  const Cards hidden = lane ? lane->currentLaneCards.Where(IsHidden) : Cards();
  if (!CanUseItem(item) || hidden.IsEmpty()) return;
  Rest(item);
  TurnUp(hidden, false);
}

void DeathWarningReplay::MeetMonster() {
  if (HasItem(ItemName::Apple)) HealHero(AmountOf(ItemName::Apple));
  // Counts on from what the board had before the move. The monster that makes the number full
  // looses the bolt, and the count starts anew.
  const int seen = ++Board().revealedMonsterCards;
  if (seen != InventoryController::monstersPerBolt || !HasItem(ItemName::Crossbow)) return;
  Board().revealedMonsterCards = 0;
  Strike(dice.Pick(Spells().GetAllRevealedLaneCards().Where(IsAttackable)), AmountOf(ItemName::Crossbow));
}

// ---------------------------------------------------------------- the hero

bool DeathWarningReplay::IsHeroDead() const { return Board().heroCard->isDead; }

void DeathWarningReplay::HurtHero(int damage, const Ref<Card>& attacker) {
  if (IsHeroDead()) return;
  const Ref<Card> hero = Board().heroCard;
  List<ItemName> helpers;
  damage = Board().SoftenBlowOnHero(damage, false, helpers);
  for (const ItemName item : helpers) Rest(item);
  // The Collar doesn't spare the hero: another card is struck with the same damage, and he still
  // takes his.
  const Ref<Card> struck =
      damage >= 1 && CanUseItem(ItemName::Collar) ? Items().GetCollarTargetCard(attacker) : Ref<Card>();
  if (struck) {
    Rest(ItemName::Collar);
    Strike(struck, damage);
  }
  // Health is read only now, since the strike can have healed him, by Soulflame and Apple, or hurt
  // him through `Rage`.
  hero->health = std::max(0, hero->health - damage);
  if (hero->health == 0) hero->isDead = true;
  if (struck) TurnUp();  // too late for an Apple
}

void DeathWarningReplay::HealHero(int amount, bool canOverheal) {
  if (IsHeroDead()) return;
  int overheal = 0;
  Board().heroCard->health = Board().HealthAfterHealing(amount, canOverheal, overheal);
  // What the healing had left over becomes a blow, and only then do hidden top cards turn up.
  if (overheal > 0 && HasItem(ItemName::Elixir)) {
    Strike(Items().GetRevealedAttackableCard(), overheal);
    TurnUp();
  }
}

// ---------------------------------------------------------------- monsters attack

void DeathWarningReplay::AutoAttack(const Ref<Card>& monster) {
  if (const Ref<Card> shield = Board().GetBlockingCard())
    AttackShield(shield, monster, true);
  else
    AttackHero(monster, true);
}

void DeathWarningReplay::AttackHero(const Ref<Card>& monster, bool isAutoAttack) {
  BoardController& board = Board();
  const int damage = board.AttackOf(monster, isAutoAttack);
  if (CanUseItem(ItemName::Cloak)) {
    const int afterItems = board.GetDamageAfterModificationsAgainstHeroCard(damage, true, true);
    // The Cloak is spent only on a deadly blow: 6 against a health of 6 hides him, 6 against 7
    // lands.
    if (afterItems >= board.heroCard->health) return HideInCloak(monster, afterItems);
  }
  // Settled before the blow, because the strikes that follow from `HurtHero` can change the
  // monster's value. If they remove it, `MeetFate` does nothing.
  const auto fate =
      monster->value == 0 ? BoardController::Fate::Falls : board.FateAfterHit(monster, isAutoAttack);
  if (damage > 0) HurtHero(damage, monster);
  MeetFate(monster, fate);
}

void DeathWarningReplay::AttackShield(const Ref<Card>& shield, const Ref<Card>& monster, bool isAutoAttack) {
  // Passes by a real shield only; any other blocking card still holds it up.
  if (monster->HasSticker(ShieldPierce) && shield->cardClass == CardClass::shield)
    return AttackHero(monster, isAutoAttack);
  const int damage = Board().AttackOf(monster, isAutoAttack);
  // Damage of 9 against a shield of 6 spills 3 onto the hero and uses the shield up; 4 against 6
  // spills nothing and leaves 2.
  const int spill = std::max(0, damage - shield->value);
  const auto fate = Board().FateAfterBlock(monster, isAutoAttack, spill == 0);
  if (spill > 0) HurtHero(spill, monster);
  // Compared before the shield is worn down. Equal strength is a full block too: 6 against 6 still
  // wakes the Pocketmirror, though the shield then leaves.
  const bool isFullBlock = shield->value >= damage;
  shield->value = std::max(0, shield->value - damage);
  MeetFate(monster, fate);
  if (isFullBlock && CanUseItem(ItemName::Pocketmirror))
    if (const Ref<Card> target = Items().GetPocketMirrorTarget()) {
      Rest(ItemName::Pocketmirror);
      Strike(target, InventoryController::GetPocketMirrorDamage(damage));
    }
  // A monster that serves as a shield also falls when it bears the mark of death, whatever value
  // it has left.
  if (shield->value == 0 || (shield->isMonsterCard() && shield->hasMarkOfDeath)) Leave(shield);
}

void DeathWarningReplay::MeetFate(const Ref<Card>& monster, BoardController::Fate fate) {
  using enum BoardController::Fate;
  if (!IsInPlay(monster)) return;
  if (fate == Falls) Leave(monster);
  // Both end in the deck, where `Deal` only asks whether there is a card, so the halved value
  // isn't worked out.
  if (fate == GoesIntoDeck || fate == IsHalved) ReturnToDeck(monster);
  if (fate == IsTrapped) Trap(monster);
  if (fate != MovesBack) return;
  // Kept here, because `TakeAway` clears it.
  const Ref<LaneController> ownLane = monster->currentLane;
  Ref<LaneController> destination = dice.Pick(Board().LanesToMoveBackTo());
  TakeAway(monster);
  // Asked when the monster is already out of its lane. If there is no space it goes back where it
  // was; one that came from a slot has no such lane and goes into the deck.
  if (!destination->HasSpaceForCard()) destination = ownLane;
  if (destination)
    AddToLane(monster, destination);
  else
    ReturnToDeck(monster);
}

void DeathWarningReplay::HideInCloak(const Ref<Card>& monster, int damage) {
  Rest(ItemName::Cloak);
  // A blow of 9 at a health of 6 leaves 3 for the card that the Cloak picks. The hero himself
  // loses nothing.
  const int excess = damage - Board().heroCard->health;
  if (excess >= 1) Strike(Items().GetCloakTargetCard(monster), excess);
  if (!IsInPlay(monster)) return;
  TakeAway(monster);
  TurnUp();
  if (!SlipIntoAnyLane(monster)) ReturnToDeck(monster);
}

void DeathWarningReplay::Trap(const Ref<Card>& monster) {
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<PlayerCardSlot> slot = Board().GetPlayerCardSlot(hand);
    if (slot->currentCard) continue;
    Rest(ItemName::Trap);
    return TakeInto(slot, monster);
  }
  // With both hands full the monster just falls, and the Trap needs no rest.
  Leave(monster);
}

void DeathWarningReplay::TakeInto(const Ref<PlayerCardSlot>& slot, const Ref<Card>& monster) {
  // The slot has to be empty: a card lying there would be overwritten and still believe it has its
  // place.
  TakeAway(monster);
  slot->currentCard = monster;
  monster->currentPlayerCardSlot = slot;
  // Both hands may now hold the same class, even if the hero didn't put it there himself.
  StrikeByBelt();
}

// ---------------------------------------------------------------- cards are struck

void DeathWarningReplay::Strike(const Ref<Card>& card, int damage, const Ref<Card>& weapon) {
  // `Pick` gives an empty card when an item finds no target, so this check has to bear one.
  if (!IsAttackable(card)) return;
  const int before = card->value;
  // The Whetstone needs the lane in which the target lay, and a card that is struck may lose it.
  const Ref<LaneController> lane = card->currentLane;
  Wound(card, damage);
  // Uses the weapon's full value, so it comes before the Scabbard takes something off. Its blows
  // carry no weapon and set off no further Whetstone.
  if (weapon && HasItem(ItemName::Whetstone))
    for (const auto& [target, part] : Items().GetWhetstoneTargetData(weapon->value, lane))
      Strike(target, part);
  if (IsInPlay(weapon) && CanUseItem(ItemName::Scabbard) && before < weapon->value) {
    Rest(ItemName::Scabbard);
    // Takes off what the target had, not the damage done: 7 against 4 leaves a weapon of 3.
    weapon->value -= before;
  }
  Answer(card, damage, weapon);
}

// True when the Shoulderpads take a moment to look at it.
bool DeathWarningReplay::Wound(const Ref<Card>& card, int& damage) {
  // Written back to the caller, whose `Answer` measures the Fang's healing by it.
  damage = Board().GetDamageAfterModificationsAgainstTargetCard(damage, card, true);
  // Set after the damage is worked out, so a new mark doesn't change this blow.
  if (damage >= 1) MarkForDeath(card);
  card->value = std::max(0, card->value - damage);
  Cards& damaged = Board().monstersDamagedThisActionAmount;
  if (damage > 0 && card->isMonsterCard() && !damaged.Contains(card)) damaged.Add(card);
  if (card->value == 0 || !CanUseItem(ItemName::Shoulderpads)) return false;
  // Index 0 is the back of the lane. A card already there isn't pushed and the Shoulderpads need
  // no rest, but the answer is still true.
  if (const Ref<LaneController> lane = card->currentLane; lane && lane->currentLaneCards.IndexOf(card) > 0) {
    Rest(ItemName::Shoulderpads);
    PushToBack(card);
  }
  return true;
}

void DeathWarningReplay::Answer(const Ref<Card>& card, int damage, const Ref<Card>& weapon) {
  if (card->currentLane && card->isMonsterCard() && CanUseItem(ItemName::Hook))
    if (const Cards hidden = Items().GetHookTargets(card->currentLane); !hidden.IsEmpty()) {
      Rest(ItemName::Hook);
      hooked = dice.Pick(hidden);
      hooked->isHidden = false;
      // Not `TakeAway`: `LayHookedOnTop` finds the way back by the card's `currentLane`, so that
      // must stay set.
      hooked->currentLane->RemoveCardFromLane(hooked);
      if (!areBlowsTogether) LayHookedOnTop();
    }
  if (IsInPlay(card) && card->value > 0 && card->HasSticker(rage)) Rage(card);

  // What follows is for a card brought to 0 that is still there; `Rage` above can already have led
  // to its end.
  if (!IsInPlay(card) || card->value != 0) return;
  if (weapon && CanUseItem(ItemName::Fang)) {
    Rest(ItemName::Fang);
    HealHero(HalfOf(damage));
  }
  if (card->cardClass == CardClass::obstacle)
    Become(card, CardClass::coin, 2);  // nobody knows what is in it
  else if (card->isMonsterCard() && card->HasSticker(ShuffleBackHalfValue))
    ReturnToDeck(card);
  else
    Leave(card);
}

// Together: who was held up answers last, and a hooked card is still in the air when the others are struck.
void DeathWarningReplay::StrikeAll(const Cards& cards, int damage) {
  areBlowsTogether = true;
  Cards heldUp;
  // Goes through a copy, since cards leave the lanes while they are struck.
  for (const Ref<Card>& card : Cards(cards)) {
    if (!IsAttackable(card)) continue;
    // A fresh number for each card: `Wound` changes it, and that must not carry over to the next
    // one.
    int taken = damage;
    if (Wound(card, taken))
      heldUp.Add(card);
    else
      Answer(card, taken);
    // One with stickers takes a moment to leave: for the Warhorn it may still count.
    if (card->isDead && !card->stickers.IsEmpty() && HasItem(ItemName::Warhorn)) isUncertain = true;
  }
  for (const Ref<Card>& card : heldUp) Answer(card, damage);
  areBlowsTogether = false;
  LayHookedOnTop();
}

void DeathWarningReplay::LayHookedOnTop() {
  // The exchange empties `hooked`, so the card is laid down once, and a call with nothing hooked
  // does nothing.
  if (const Ref<Card> card = std::exchange(hooked, {})) card->currentLane->currentLaneCards.Add(card);
}

void DeathWarningReplay::MarkForDeath(const Ref<Card>& card) const {
  if (!HasItem(ItemName::Deathmark)) return;
  if (!card->hasMarkOfDeath && CanUseItem(ItemName::Deathmark)) {
    card->hasMarkOfDeath = true;
    Rest(ItemName::Deathmark);
  }
}

void DeathWarningReplay::Rage(const Ref<Card>& card) {
  const Held<StickerData> sticker = card->FirstSticker(rage);
  HurtHero(sticker->requiredAmount);
  // Grows with each use: 2 with a `valueChangeAmount` of 1 costs the hero 2 now and 3 the next
  // time. `BoardMemory` sets it back.
  if (IsInPlay(card)) sticker->requiredAmount += sticker->valueChangeAmount;
}

void DeathWarningReplay::StrikeByBelt() {
  if (!CanUseItem(ItemName::Belt)) return;
  const Ref<Card> left = Board().GetPlayerCardSlot(SlotType::leftHand)->currentCard;
  const Ref<Card> right = Board().GetPlayerCardSlot(SlotType::rightHand)->currentCard;
  if (!left || !right || left->cardClass != right->cardClass) return;
  const Cards targets = Spells().GetAllRevealedLaneCards().Where(IsAttackable);
  // Without a target the Belt stays ready.
  if (targets.IsEmpty()) return;
  Rest(ItemName::Belt);
  StrikeAll(targets, AmountOf(ItemName::Belt));
}

// ---------------------------------------------------------------- cards go and change places

void DeathWarningReplay::TakeAway(const Ref<Card>& card) {
  // Can be called twice for the same card, as `SlipIntoAnyLane` and `SlipUnder` do: the second
  // call finds no lane and no slot.
  if (card->currentLane) card->currentLane->RemoveCardFromLane(card);
  if (const Ref<PlayerCardSlot> slot = card->currentPlayerCardSlot; slot && slot->currentCard == card)
    slot->currentCard = nullptr;
  card->currentLane = nullptr;
  card->currentPlayerCardSlot = nullptr;
}

void DeathWarningReplay::Leave(const Ref<Card>& card) {
  if (!IsInPlay(card)) return;
  // Before all that follows, so that raised cards and woken items meet it as dead.
  card->isDead = true;
  const Ref<Card> hero = Board().heroCard;
  if (card->HasSticker(slime)) Board().deck.Add(card->GetCardData());  // its pieces
  // The maximum stands in the card and in its data, and both go down together, to 1 at the least.
  if (card->HasSticker(HeroMaxHealthReduce))
    hero->maxHealth = hero->cardData->maxHealth = std::max(1, hero->cardData->maxHealth - 1);
  if (!card->stickers.IsEmpty())
    for (const Ref<Card>& other : Spells().GetAllRevealedLaneAndSlotCards())
      if (other != card && other->HasSticker(IncreaseOnStickerRemove))
        RaiseValue(other, other->FirstSticker(IncreaseOnStickerRemove)->requiredAmount);
  // With the marked card gone, the Deathmark is ready for another one at once.
  if (std::exchange(card->hasMarkOfDeath, false)) Items().itemsOnCooldown.Remove(ItemName::Deathmark);
  // Read before `TakeAway` clears it, as the Soulflame lights up the lane in which the monster
  // died.
  const Ref<LaneController> lane = card->currentLane;
  TakeAway(card);
  if (card->isMonsterCard()) LightUp(lane, ItemName::Soulflame);
}

void DeathWarningReplay::ReturnToDeck(const Ref<Card>& card) {
  Board().deck.Add(card->GetCardData());
  // Only its data goes on, in the deck; this object is out of play. Unlike `Leave`, it touches no
  // mark and no other card, and wakes no Soulflame.
  card->isDead = true;
  TakeAway(card);
}

// Known to this replay alone. It has stickers of its own: their numbers grow apart.
Ref<Card> DeathWarningReplay::Copy(const Ref<Card>& card) {
  const Held<Card> copy = New<Card>(*card);
  // Keeps the copy alive after this call, which gives back a mere `Ref`.
  copies.Add(copy);
  copy->currentLane = nullptr;
  copy->hasMarkOfDeath = false;
  for (Ref<StickerController>& sticker : copy->stickers) {
    const Held<StickerController> own = New<StickerController>(*sticker);
    copies.Add(own);
    // Without data of its own, `Rage` on the copy would raise the number of the original too.
    own->stickerData = New<StickerData>(*sticker->stickerData);
    sticker = own.Get();
  }
  return copy.Get();
}

void DeathWarningReplay::ChangeValue(const Ref<Card>& card, int value) const {
  // A spell has its number in its ability, not in `value`. No number sinks below 0: 5 lowered by 8
  // becomes 0. A card with neither kind stays as it is.
  if (card->CardIsSpellWithValue())
    card->cardData->cardAbility->cardAbilityAmount = std::max(0, value);
  else if (card->CardHasValue())
    card->value = std::max(0, value);
}

void DeathWarningReplay::RaiseValue(const Ref<Card>& card, int amount) const {
  ChangeValue(card, card->GetCardValue() + amount);
}

void DeathWarningReplay::Become(const Ref<Card>& card, CardClass cardClass, int value) const {
  card->cardClass = cardClass;
  card->value = value;
  card->isAttackable = card->isConsumed = false;
  // Otherwise a card that is only guessed at would still act by what it really is.
  card->stickers.Clear();
}

void DeathWarningReplay::Curse(const Ref<Card>& card) {
  const Held<StickerController> curse = New<StickerController>();
  copies.Add(curse);
  curse->stickerData = GameDataManager::Instance->GetStickerOfType(DamageOnEquip);
  card->stickers.Add(curse.Get());
}

void DeathWarningReplay::PushToBack(const Ref<Card>& card) {
  List<Ref<Card>>& cards = card->currentLane->currentLaneCards;
  cards.Remove(card);
  cards.Insert(0, card);
  // The card now lies at index 0, where the Shoulderpads find nothing to push, so the two can't
  // set each other off without end.
  if (HasItem(ItemName::Bola) && card->isMonsterCard()) Strike(card, AmountOf(ItemName::Bola));
}

bool DeathWarningReplay::SlipIntoAnyLane(const Ref<Card>& card) {
  // Taken away first, so the place it leaves can be open to it as well. On false the card lies
  // nowhere, and the caller has to say what becomes of it.
  TakeAway(card);
  const Ref<LaneController> lane = dice.Pick(OpenLanes());
  if (lane) SlipUnder(card, lane);
  return bool(lane);
}

void DeathWarningReplay::SlipUnder(const Ref<Card>& card, const Ref<LaneController>& lane) {
  TakeAway(card);
  // Slipped under, it covers nobody: neither `WhenCoveredDecreaseValue` nor the items in the lane
  // are asked, as `AddToLane` does.
  lane->currentLaneCards.Insert(0, card);
  card->currentLane = lane;
}

void DeathWarningReplay::AddToLane(const Ref<Card>& card, const Ref<LaneController>& lane) {
  TakeAway(card);
  const Ref<Card> below = lane->TopCard();
  lane->currentLaneCards.Add(card);
  card->currentLane = lane;
  if (below && below->HasSticker(WhenCoveredDecreaseValue, true)) {
    // The amount is added, so it must be negative to weaken: 1 with -1 comes to 0, and the covered
    // card leaves.
    RaiseValue(below, below->GetStickerDataFromStickerWithName(WhenCoveredDecreaseValue)->valueChangeAmount);
    if (below->GetCardValue() == 0) Leave(below);
  }
  MeetItemsInLane(card, lane);
}

// But for the Torch: nobody knows whom it finds.
void DeathWarningReplay::MeetItemsInLane(const Ref<Card>& card, const Ref<LaneController>& lane) {
  // These items act in the lane with index 1 alone.
  if (Board().lanes[1] != lane) return;
  for (const Ref<InventoryItem>& icon : List(Items().inventoryItems)) {
    const ItemName item = icon->inventoryItemData->inventoryItemName;
    if (!IsInPlay(card)) return;
    if (!CanUseItem(item)) continue;
    // Items act in the order of the inventory. The Knuckles end the round, so Daggers before them
    // have struck and Daggers behind them don't.
    if (item == ItemName::Knuckles && lane->currentLaneCards.Count() >= 2) {
      Rest(item);
      return PushToBack(card);
    }
    if (item == ItemName::Daggers && card->isAttackable) {
      Rest(item);
      Strike(card, AmountOf(item));
    }
  }
}

// ---------------------------------------------------------------- cards are moved and used

void DeathWarningReplay::WhenMoved(const Ref<Card>& card, const List<StickerName>& stickers) {
  // The order of the list is the order of the effects, and each asks first whether the one before
  // has left the card in play.
  for (const StickerName name : stickers) {
    if (!IsInPlay(card) || !card->HasSticker(name)) continue;
    const int amount = card->GetStickerDataFromStickerWithName(name)->valueChangeAmount;
    int& actions = Board().currentCardActions;
    if (name == WhenMovedDealDamageToHero)
      HurtHero(amount);
    else if (name == WhenMovedLoseCardAction)
      actions = std::max(0, actions + amount);
    else
      RaiseValue(card, amount);
    if (name == WhenMovedDecreaseValue && card->GetCardValue() == 0) Leave(card);
  }
}

void DeathWarningReplay::GainGold(int amount) {
  // The gold itself is counted nowhere; what matters is that a card with `barkeeper` loses as
  // much: a gain of 5 brings one of 8 down to 3.
  if (Board().AnyActiveSticker(GoldGainBlock)) return;
  for (const Ref<Card>& card : Board().GetAllCardsWithActiveStickers()) {
    if (!IsInPlay(card) || !card->HasSticker(barkeeper)) continue;
    RaiseValue(card, -amount);
    if (card->GetCardValue() == 0) Leave(card);
  }
}

// Takes both by value: `UseAllAgain` passes the card's own `currentPlayerCardSlot`, which
// `TakeAway` clears before the slot is used.
void DeathWarningReplay::Equip(Ref<Card> card, Ref<PlayerCardSlot> slot, bool isMove) {
  const bool isTaken = slot->currentCard != card;  // or it lies there, and is only used again
  TakeAway(card);
  slot->currentCard = card;
  card->currentPlayerCardSlot = slot;
  if (isTaken) WhenMoved(card, {WhenMovedDealDamageToHero, WhenMovedIncreaseValue, WhenMovedLoseCardAction});
  if (slot->IsHand()) StrikeByBelt();
  // The number of the slot type is also the index of the lane above it.
  const Ref<LaneController> above = Board().lanes[int(slot->playerCardSlotType)];
  if (isTaken && CanUseItem(ItemName::Smokebomb) && above->currentLaneCards.Count() >= 2) {
    Rest(ItemName::Smokebomb);
    PushToBack(above->TopCard());
  }
  if (isTaken) WhenMoved(card, {WhenMovedDecreaseValue});
  // The card may have died on the way, but a move still has to end by updating the board.
  if (!IsInPlay(card)) return isMove ? UpdateBoard() : void();

  const bool isDrunk = card->cardClass == CardClass::potion && slot->IsHand() && !card->isConsumed;
  const bool isCollected = card->cardClass == CardClass::coin && !card->isConsumed;
  if (isDrunk) {
    HealHero(card->value);
    if (HasItem(ItemName::Flask)) {
      Strike(Items().GetFlaskTargetCard(), AmountOf(ItemName::Flask));
      TurnUp();
    }
  } else if (isCollected) {
    GainGold(card->value);
    if (HasItem(ItemName::Goblet)) HealHero(AmountOf(ItemName::Goblet));
  } else if (card->cardClass == CardClass::sword && slot->IsHand() && HasItem(ItemName::Anvil) &&
             !std::exchange(card->hasAnvil, true)) {
    // The exchange in the condition comes last and marks the sword, so the Anvil raises it only
    // once, however often it is laid down.
    RaiseValue(card, AmountOf(ItemName::Anvil));
  }
  // Measured by the value as it now stands, the Anvil's raise included, and before `Consume` can
  // take the card away.
  if (isTaken && card->HasSticker(DamageOnEquip)) HurtHero(card->GetCardValue());
  if (isDrunk || isCollected) Consume(card);
  if (!isMove) return;
  // Drinking and collecting cost an action; merely laying a card into a slot doesn't.
  if (isDrunk || isCollected)
    SpendCardAction();
  else
    UpdateBoard();
}

void DeathWarningReplay::Consume(const Ref<Card>& card) {
  if (CanUseItem(ItemName::Broom) && card->currentPlayerCardSlot) {
    Rest(ItemName::Broom);
    // Rounded down: 5 leaves 2 to another card, 1 leaves nothing. The card is swept away in both
    // cases.
    const int half = card->GetCardValue() / 2;
    const Cards heirs = Spells().GetAllRevealedLaneAndSlotCards().Where(
        [&](const Ref<Card>& other) { return other != card && !other->isHidden && other->IsItemCard(); });
    if (half >= 1 && !heirs.IsEmpty()) RaiseValue(dice.Pick(heirs), half);
    return Leave(card);
  }
  // Without the Broom a used card keeps its place and is only marked.
  card->isConsumed = true;
  if (card->isMonsterCard()) Leave(card);
}

void DeathWarningReplay::UseAllAgain() {
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards()) {
    if (!IsInPlay(card) || card->cardClass == CardClass::chest) continue;
    const bool isSpent = card->cardClass != CardClass::spell && card->GetCardValue() == 0;
    if (card->currentPlayerCardSlot && card->GetCardValue() >= 1) {
      // Makes a potion or coin count as fresh. As the card already lies in this slot, `Equip`
      // skips what belongs to being moved, and with false it spends no action.
      card->isConsumed = false;
      Equip(card, card->currentPlayerCardSlot, false);
    } else if (isSpent && card->currentPlayerCardSlot) {
      Consume(card);
    } else if (isSpent && card->currentLane) {
      Leave(card);
    }
  }
}
