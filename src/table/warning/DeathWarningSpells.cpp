/*
 * Plays the cast of one spell on the live table, changing cards, lanes, deck and hero in place.
 * `CastSpell` at the end fills a `Cast`, plays what the card's variant adds, settles the target,
 * looks the spell up in `Outcomes` and calls the function found there. Those functions read the
 * table through `Board()` and `Spells()`, act mostly through the phrases of the replay, and leave
 * random choices to its dice. Many steps depend on their order: numbers are read before a blow
 * changes them, and lists are drawn up before cards move.
 */
#include <algorithm>
#include <map>

#include "platform/base/Log.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/items/ItemAmounts.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/spells/StickerController.h"
#include "table/warning/DeathWarningReplay.h"

// What each spell does, as far as it can decide about the hero's life. The order is that of the effects in
// table/spells/SpellEffects*.cpp.

namespace {

using enum CardAbility::CardName;
using Cards = List<Ref<Card>>;
using Lanes = List<Ref<LaneController>>;

// The replay together with what the cast is about.
struct Cast {
  DeathWarningReplay& replay;
  Ref<Card> spell;
  // Null when the spell is cast on a slot instead of a lane, so what reads it must belong to a
  // spell that is aimed at a lane.
  Ref<LaneController> lane;
  // Stays empty until `CastSpell` has played the variant, which may change what lies on top.
  // `PlayVariant` can therefore count on it only for Bloodpact.
  Ref<Card> target;  // the top of that lane, or the card in the slot
  // Read once, before anything is played, so a later change to the spell card doesn't alter the
  // strength of the cast.
  int amount;        // the number on the spell card

  Lanes NextLanes() const { return Spells().GetAdjacentLanes(lane); }
};

// The count as it stands now: doubled after `DoubleActions`, 0 after `SpendActions`. Whatever is
// scaled by it has to be worked out between the two.
int Actions() { return Board().currentCardActions; }

// The helpers below look at the table anew on each call. Called before or after a blow, they may
// give different cards.
Cards Struck() { return Spells().GetAllRevealedLaneCards().Where(IsAttackable); }
Cards TopTargets() { return Spells().GetAllTopCards().Where(CanBeStruck); }
Cards StruckBeside(const Cast& cast) { return Spells().GetAttackableCardsInAdjacentLanes(cast.NextLanes()); }
// Collects into a list of its own, so the caller can move cards out of the lanes while going
// through it.
Cards RevealedBeside(const Cast& cast) {
  Cards cards;
  for (const Ref<LaneController>& lane : cast.NextLanes())
    cards.AddAll(lane->currentLaneCards.Where(IsRevealed));
  return cards;
}
void LeaveAll(const Cast& cast, const Cards& cards) {
  for (const Ref<Card>& card : cards) cast.replay.Leave(card);
}
// What a blow would do once its modifications are counted, without striking. Callers ask before
// `Strike`, because the blow changes the value they compare with.
int DamageTo(const Ref<Card>& card, int damage) {
  return Board().GetDamageAfterModificationsAgainstTargetCard(damage, card, true);
}
// Some spells take all card actions of the turn, and each counts twice.
void DoubleActions() { Board().currentCardActions *= 2; }
void SpendActions() { Board().currentCardActions = 0; }

// Makes a card out of a copy of the spell card, then replaces its data, class and value. Slot and
// card must point at each other. Whatever the slot pointed at is overwritten, so callers check
// first that it is free.
Ref<Card> LayNewCard(const Cast& cast, SlotType slot, const Held<CardData>& data) {
  const Ref<Card> card = cast.replay.Copy(cast.spell);
  card->cardData = data;
  cast.replay.Become(card, data->cardClass, data->value);
  card->currentPlayerCardSlot = Board().GetPlayerCardSlot(slot);
  card->currentPlayerCardSlot->currentCard = card;
  return card;
}

// Both limits can come up: `Throw(n)` gives 0 to n - 1, hence the + 1. With limits of 2 and 5 it
// would be 2 + Throw(4), which is 2 to 5.
int NewValue(const Cast& cast) {
  using Spells = CardAbilityController;
  return Spells::leastNewValue + cast.replay.dice.Throw(Spells::mostNewValue - Spells::leastNewValue + 1);
}

// Nobody knows which card of the deck it is.
Ref<Card> DrawIntoBackpack(const Cast& cast, const List<Held<CardData>>& drawable) {
  // An empty result means nothing was drawn, because there is no card to draw or the backpack is
  // taken. Callers then skip the rest of their effect.
  if (drawable.IsEmpty() || Board().GetPlayerCardSlot(SlotType::backpack)->currentCard) return {};
  const Held<CardData> drawn = cast.replay.dice.Pick(drawable);
  // The card must go from the deck as it comes into the backpack, or it would be in both.
  Board().deck.Remove(drawn);
  return LayNewCard(cast, SlotType::backpack, drawn);
}

// ---------------------------------------------------------------- spells that take more than a line

int TurnUp(const Cast& cast, const Cards& hidden) {  // how many monsters there are
  // Everything is turned up before the first monster is met, so what answers to a monster finds
  // the whole group revealed.
  for (const Ref<Card>& card : hidden) card->isHidden = false;
  const int monsters = hidden.CountOf([](const Ref<Card>& card) { return card->isMonsterCard(); });
  for (int i = 0; i < monsters; ++i) cast.replay.MeetMonster();
  return monsters;
}

// Turns all hidden cards up. Whom it hits is known to the table alone, as with Vision.
void PlayAim(const Cast& cast) {
  // Gathered before turning up, since afterwards the filter would find none of these cards. The
  // list still names them for the strike.
  const Cards hidden = Spells().GetAllLaneCards().Where(IsHidden);
  TurnUp(cast, hidden);
  cast.replay.StrikeAll(hidden, cast.amount);
}

void PlayAlchemy(const Cast& cast) {
  cast.replay.Become(cast.target, CardClass::potion, NewValue(cast));
  // The potion's new number heals, not the one the card had before, so this has to follow
  // `Become`.
  cast.replay.HealHero(cast.target->value);
  cast.replay.UseAllAgain();
}

// Deals single points to random cards until one of them is enough to kill. The targets are listed
// anew for each point, so cards that have gone or changed are taken into account.
void PlayBarrage(const Cast& cast) {
  for (bool hasKilled = false; !hasKilled;) {
    Cards targets = Spells().GetAllRevealedLaneAndSlotCards().Where(IsAttackable);
    Ref<Card> target;
    int damage = 0;
    // `Take` removes the card from the list, so one that shrugs the point off isn't tried twice in
    // the same round and the search comes to an end.
    while (damage == 0 && !targets.IsEmpty()) {
      target = cast.replay.dice.Take(targets);
      damage = DamageTo(target, 1);
    }
    if (damage == 0) return;  // all shrug it off
    // Has to be decided before the strike. A card at 1 that takes 1 ends the barrage; a card at 3
    // that takes 1 is left at 2 and another round follows.
    hasKilled = damage >= target->GetCardValue();
    cast.replay.Strike(target, 1);
  }
}

void PlayBash(const Cast& cast) {
  // The left hand comes first and the first fitting card settles it. If that card's value is 0
  // nobody is struck, even when the right hand holds a stronger one.
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
    if (held && (held->isMonsterCard() || held->cardClass == CardClass::shield))
      return held->value > 0 ? cast.replay.StrikeAll(TopTargets(), held->value) : void();
  }
}

void PlayBetrayal(const Cast& cast) {
  // Lanes with nobody to strike are left out before the dice are thrown, so the pick isn't wasted
  // on them. With no lane left, nothing happens.
  const Lanes lanes = cast.NextLanes().Where(
      [](const Ref<LaneController>& lane) { return lane->currentLaneCards.Any(CanBeStruck); });
  if (const Ref<LaneController> lane = cast.replay.dice.Pick(lanes))
    cast.replay.StrikeAll(lane->currentLaneCards.Where(CanBeStruck), cast.target->value);
}

// All empty hands get a sword, and the one that holds the spell is empty by now.
void PlayBlades(const Cast& cast) {
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
    // The slot may still point at the spell card although it is on its way out, so that hand
    // counts as empty too. Each sword gets data of its own.
    if (!held || held == cast.spell)
      LayNewCard(cast, hand, New<CardData>(CardClass::sword, CardAbilityController::leastNewValue));
  }
  cast.replay.UseAllAgain();
}

void PlayBloodgold(const Cast& cast) {
  cast.replay.Become(cast.target, CardClass::coin, cast.target->value);
  // The curse comes after the change, so it falls on the coin and not on what the card was before.
  cast.replay.Curse(cast.target);
}

void PlayBloodpact(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  // The hero's whole health goes into the target, then the target's sum comes back as healing that
  // may pass the maximum. With health 7 and a target of 5, the target becomes 12 and the hero is
  // healed by 12 from 0.
  cast.replay.RaiseValue(cast.target, std::exchange(hero->health, 0));
  cast.replay.HealHero(cast.target->GetCardValue(), true);
  // Health was written directly here and not through `HurtHero`, so death has to be marked by hand
  // if the healing brought nothing.
  if (hero->health == 0) hero->isDead = true;
}

void PlayChaos(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  const Cards cards = Spells().GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != cast.spell && card->CardHasValue(); });
  List<int> values = cards.Select([](const Ref<Card>& card) { return card->GetCardValue(); });
  // The hero's health joins the card values as the last entry, so there is one value more than
  // there are cards. After the mixing, the last entry is the new health.
  values.Add(hero->health);
  for (int i = cards.Count(); i > 0; --i) std::swap(values[i], values[cast.replay.dice.Throw(i)]);
  for (int i = 0; i < cards.Count(); ++i) cast.replay.ChangeValue(cards[i], values[i]);
  hero->health = values.Last();
  cast.replay.UseAllAgain();
  // A card with a value of 0 may have passed it on to the hero. Health was set directly, so death
  // is marked here.
  if (hero->health == 0) hero->isDead = true;
}

void PlayCharm(const Cast& cast) {
  const Ref<PlayerCardSlot> slot = cast.spell->currentPlayerCardSlot;
  // The hero needs at least as much health as the monster's value: 5 against 5 is enough, 4 isn't.
  // Without a slot for the spell card there is nowhere to take the monster.
  if (Board().heroCard->health >= cast.target->value && slot) cast.replay.TakeInto(slot, cast.target);
}

void PlayClear(const Cast& cast) {
  const Cards tops = Spells().GetAllTopCards().Where(IsRevealed);
  // Counted before the stickers are cleared. Top cards with 2, 0 and 1 stickers give 3 damage to
  // each revealed monster among them.
  const int damage = tops.Sum([](const Ref<Card>& card) { return card->stickers.Count(); });
  for (const Ref<Card>& card : tops) card->stickers.Clear();
  if (damage > 0)
    cast.replay.StrikeAll(tops.Where([](const Ref<Card>& card) { return card->isMonsterCard(); }), damage);
}

void PlayDeadlyshot(const Cast& cast) {
  Cards cards = Spells().GetAllLaneCards();
  // Two different cards, since `Take` removes the first from the list. Hidden cards can be hit
  // too. With fewer than two cards one or both stay empty, hence the check below.
  const Ref<Card> first = cast.replay.dice.Take(cards), second = cast.replay.dice.Take(cards);
  for (const Ref<Card>& card : {first, second})
    if (card) cast.replay.Leave(card);
}

void PlayDeath(const Cast& cast) {
  cast.replay.Leave(cast.target);
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards())
    if (card != cast.spell && CanBeCursedByDeath(card)) cast.replay.Curse(card);
}

void PlayDeny(const Cast& cast) {
  Cards& cards = cast.lane->currentLaneCards;
  // Lanes run from the back at index 0 to the top at the end. The list is the lane's own, so this
  // really moves the card.
  cards.Remove(cast.target);
  cards.Insert(0, cast.target);
  if (!cast.target->isAttackable) return;
  // The card is hurt for each card it was pushed behind: in a lane of 4 with an amount of 2 it
  // takes 3 * 2 = 6. Alone in the lane it takes 0.
  cast.replay.Strike(cast.target, (cards.Count() - 1) * cast.amount);
  if (HasItem(ItemName::Bola) && cast.target->isMonsterCard())
    cast.replay.Strike(cast.target, AmountOf(ItemName::Bola));
}

void PlayDevour(const Cast& cast) {
  // Half rounded up, read while the card is still there: 5 gives 3, 4 gives 2.
  const int half = (cast.target->GetCardValue() + 1) / 2;
  cast.replay.Leave(cast.target);
  for (const Ref<LaneController>& lane : cast.NextLanes())
    if (const Ref<Card> top = lane->TopCard(); top && top->CardHasValue()) cast.replay.RaiseValue(top, half);
}

void PlayDoom(const Cast& cast) {
  LeaveAll(cast, Spells().GetAllLaneCards());
  LeaveAll(cast, Spells().GetAllPlayerSlotCards());
  Items().inventoryItems.Clear();
  // Health is set after the cards have gone, so whatever their going did to the hero's health is
  // overwritten with 1.
  const Ref<Card> hero = Board().heroCard;
  hero->health = hero->maxHealth = hero->cardData->maxHealth = 1;
}

void PlayEqualize(const Cast& cast) {
  // The target is in the list from the start, so the division below can't be by zero.
  Cards cards{cast.target};
  for (const Ref<LaneController>& lane : cast.NextLanes())
    if (const Ref<Card> top = lane->TopCard(); top && top->CardHasValue()) cards.Add(top);
  const double sum = cards.Sum([](const Ref<Card>& card) { return double(card->GetCardValue()); });
  // Halves go to the even neighbour: 4 and 5 average 4.5 and become 4, while 5 and 6 average 5.5
  // and become 6.
  const int average = RoundHalfEven(float(sum / cards.Count()));
  for (const Ref<Card>& card : cards) cast.replay.ChangeValue(card, average);
}

void PlayFavor(const Cast& cast) {
  const Ref<Card> drawn = DrawIntoBackpack(cast, DrawableByFavor());
  if (!drawn) return;
  // Adding the value to itself doubles it: an item of 4 comes in as 8.
  if (drawn->IsItemCard()) cast.replay.RaiseValue(drawn, drawn->value);
  cast.replay.UseAllAgain();
}

// Once the deck is used up, the same cards come back.
void PlayFlee(const Cast& cast) {
  const Cards cards = Spells().GetAllLaneCards();
  // Has to be settled before the cards go back, because that fills the deck. With an empty deck
  // and no more cards than lanes, the new deal is made of known cards; otherwise `Deal` is enough
  // and no bonus is given.
  const bool isDeckUsedUp = Board().deck.IsEmpty() && cards.Count() <= Board().lanes.Count();
  for (const Ref<Card>& card : cards) cast.replay.ReturnToDeck(card);
  if (!isDeckUsedUp) return cast.replay.Deal();
  cast.replay.DealAgain(cards);
  const Cards revealed = cards.Where(IsRevealed);
  for (const Ref<Card>& card : revealed)
    if (card->isMonsterCard()) cast.replay.MeetMonster();
  // The bonus comes after the monsters have been met, so what answers to them still finds the old
  // numbers.
  for (const Ref<Card>& card : revealed) cast.replay.RaiseValue(card, CardAbilityController::fleeBonus);
}

void PlayFocus(const Cast& cast) {
  DoubleActions();
  Cards cards = Spells().GetAllRevealedLaneAndSlotCards().Where([&](const Ref<Card>& card) {
    return card != cast.spell && (card->IsItemCard() || card->cardClass == CardClass::spell) &&
           card->CardHasValue();
  });
  // After sorting, a single card gets the whole bonus. The actions are spent even if no card
  // qualifies.
  cards.SortBy([](const Ref<Card>& card) { return card->GetCardValue(); });
  if (!cards.IsEmpty()) {
    cast.replay.RaiseValue(cards.First(), Spells().GetActionBonus());
    cast.replay.UseAllAgain();
  }
  SpendActions();
}

void PlayFrenzy(const Cast& cast) {
  DoubleActions();
  // The doubled count is read once and falls by one with each blow: 3 actions become 6 and give
  // blows of 6, 5, 4, 3, 2 and 1. The target is picked anew each time from those still attackable.
  for (int damage = Actions(); damage > 0; --damage)
    cast.replay.Strike(cast.replay.dice.Pick(Struck()), damage);
  SpendActions();
}

// What comes out of it lies on top.
void PlayFuse(const Cast& cast) {
  Cards items = RevealedBeside(cast).Where([](const Ref<Card>& card) { return card->IsItemCard(); });
  const Ref<Card> first = cast.replay.dice.Take(items), second = cast.replay.dice.Take(items);
  if (second) cast.replay.Leave(second);
  // Two items of 3 and 4 become a coin of 7. A single item becomes a coin with its own value.
  cast.replay.Become(first, CardClass::coin, first->value + (second ? second->value : 0));
  cast.replay.AddToLane(first, cast.lane);
}

void PlayGreed(const Cast& cast) {
  const Cards coins = cast.lane->currentLaneCards.Where(
      [](const Ref<Card>& card) { return card->cardClass == CardClass::coin; });
  // A hidden coin adds nothing to the damage: with a 3 face up and a 5 face down, the cards beside
  // take 3.
  const int damage = coins.Sum([](const Ref<Card>& coin) { return coin->isHidden ? 0 : coin->value; });
  if (!coins.IsEmpty()) cast.replay.StrikeAll(StruckBeside(cast), damage);
}

void PlayHeist(const Cast& cast) {
  List<Held<CardData>> sold = Board().cardsSold;
  // Takes from the end of a copy, so the board's own list of sold cards isn't shortened. The loop
  // stops early if fewer cards were sold than the amount.
  for (int i = 0; i < cast.amount && !sold.IsEmpty(); ++i) Board().deck.Add(sold.TakeLast());
}

void PlayHorn(const Cast& cast) {
  for (const Ref<LaneController>& lane : Board().lanes)
    for (const Ref<Card>& monster : Cards(lane->currentLaneCards)) {
      // The place is looked up now and not taken from the copy. If a blow removes the monster at
      // the back, the next one has moved to index 0 and is struck instead of pushed; one that has
      // gone gives a negative index.
      const int index = lane->currentLaneCards.IndexOf(monster);
      if (index < 0 || !monster->isMonsterCard() || monster->isHidden) continue;
      if (index == 0)
        cast.replay.Strike(monster, cast.amount);
      else
        cast.replay.PushToBack(monster);
    }
}

void PlayImpale(const Cast& cast) {
  Cards below = cast.lane->currentLaneCards.Where(CanBeStruck);
  below.Remove(cast.target);
  // Lanes are kept from back to top, so reversing strikes the card nearest the top first. The
  // target itself is struck last, and with the single amount.
  below.Reverse();
  cast.replay.StrikeAll(below, 2 * cast.amount);
  cast.replay.Strike(cast.target, cast.amount);
}

void PlayLash(const Cast& cast) {
  for (bool hasKilled = true; hasKilled;) {
    const Ref<Card> target = cast.replay.dice.Pick(Spells().GetAllTopCards().Where(IsAttackable));
    if (!target) return;
    const int value = target->value;
    // Compared with the value from before the blow. As long as the blow is enough to kill, another
    // target is picked.
    hasKilled = DamageTo(target, cast.amount) >= value;
    cast.replay.Strike(target, cast.amount);
    // Something may have kept the target as it was despite a deadly blow. Going on from the same
    // state could repeat without end, so the lash stops here.
    if (IsAttackable(target) && target->value == value) return;
  }
}

void PlayLeak(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  Cards cards = Spells().GetAllRevealedLaneAndSlotCards().Where(
      [&](const Ref<Card>& card) { return card != cast.spell && card->CardHasValue(); });
  const int pool = hero->health - 1;
  if (cards.IsEmpty() || pool < 1) return;
  hero->health = 1;
  // Shared out evenly first: with health 11 and 3 cards the pool is 10, each card gets 3 and a
  // rest of 1 remains.
  for (const Ref<Card>& card : cards) cast.replay.RaiseValue(card, pool / cards.Count());
  // The rest is smaller than the number of cards, and `Take` keeps a card from getting two of its
  // points.
  for (int rest = pool % cards.Count(); rest > 0; --rest)
    cast.replay.RaiseValue(cast.replay.dice.Take(cards), 1);
  cast.replay.UseAllAgain();
}

void PlayMeditate(const Cast& cast) {
  // The items wake with the first use of this card; a repeated cast skips this step and keeps the
  // others.
  if (!cast.spell->hasBeenUsed) cast.replay.WakeItems();
  constexpr int amount = CardAbilityController::meditateAmount;
  cast.replay.HealHero(amount);
  cast.replay.GainGold(amount);
  cast.replay.Strike(Spells().GetMeditateTargetCard(), amount);
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (packed && packed->CardHasValue()) cast.replay.RaiseValue(packed, amount);
  cast.replay.UseAllAgain();
}

void PlayMirror(const Cast& cast) {
  if (const Ref<LaneController> lane = cast.replay.dice.Pick(OpenLanes()))
    cast.replay.SlipUnder(cast.replay.Copy(cast.target), lane);
}

void PlayMorph(const Cast& cast) {
  static const List<CardClass> classes{CardClass::sword, CardClass::shield, CardClass::potion};
  const CardClass cardClass = cast.replay.dice.Pick(classes);
  cast.replay.Become(cast.target, cardClass, NewValue(cast));
  cast.replay.UseAllAgain();
}

void PlayOverflow(const Cast& cast) {
  Cards cards = RevealedBeside(cast), moved;
  while (moved.Count() < cast.amount && !cards.IsEmpty()) moved.Add(cast.replay.dice.Take(cards));
  for (const Ref<Card>& card : moved) {
    // Asked for each card, because those before it fill the lane. With room for two and three
    // chosen cards, two move in and the third leaves.
    if (!cast.lane->HasSpaceForCard())
      cast.replay.Leave(card);
    else if (IsInPlay(card))
      cast.replay.AddToLane(card, cast.lane);
  }
}

// What it uncovers is struck, and may make room for the others.
void PlayPeek(const Cast& cast) {
  cast.replay.Deal();
  // If the hero is already dead the answer is settled. Otherwise it stays open, as the rest of the
  // spell isn't played through.
  if (!cast.replay.IsHeroDead()) cast.replay.isUncertain = true;
}

void PlayPickpocket(const Cast& cast) {
  // No more than the monster has: an amount of 5 against a value of 3 steals 3 and leaves it at 0.
  // The value is lowered without a blow, so the card has to be sent away below.
  const int stolen = std::min(cast.amount, cast.target->value);
  cast.target->value -= stolen;
  cast.replay.GainGold(stolen);
  if (cast.target->value == 0) cast.replay.Leave(cast.target);
}

void PlayPoise(const Cast&) {
  DoubleActions();
  const Ref<Card> hero = Board().heroCard;
  // The right-hand assignment runs first: the bonus is added to the maximum in the card data, and
  // the hero takes over that sum. Current health stays as it is.
  hero->maxHealth = hero->cardData->maxHealth += Spells().GetActionBonus();
  SpendActions();
}

void PlayPoison(const Cast& cast) {
  const Ref<Card> potion = Spells().GetPotion();
  if (!potion || potion->GetCardValue() < 1) return;
  cast.replay.Leave(potion);
  // The targets are listed once the potion has gone, so whatever its leaving did to the table is
  // already counted.
  cast.replay.StrikeAll(Struck(), potion->GetCardValue());
}

void PlayProfit(const Cast& cast) {
  // Gold follows the modified damage, not what the target had left: 5 damage to a card of 2 still
  // brings 5.
  const int profit = DamageTo(cast.target, cast.amount);
  cast.replay.Strike(cast.target, cast.amount);
  cast.replay.GainGold(profit);
}

void PlayPush(const Cast& cast) {
  const Cards pushed = cast.lane->currentLaneCards;
  // The targets are chosen while the lane is still full, and its own cards are left out because
  // they go back to the deck. Three cards pushed away mean 3 damage to each target.
  const Cards targets =
      Struck().Where([&](const Ref<Card>& card) { return card->isMonsterCard() && !pushed.Contains(card); });
  for (const Ref<Card>& card : pushed) cast.replay.ReturnToDeck(card);
  cast.replay.StrikeAll(targets, pushed.Count());
}

void PlayRefresh(const Cast& cast) {
  // A card that was used before gives nothing. Otherwise it could hand back an action with each
  // cast.
  if (cast.spell->hasBeenUsed) return;
  ++Board().currentCardActions;
  cast.replay.WakeItems();
}

void PlayReplenish(const Cast& cast) {
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards()) {
    // Values are brought up to the card's maximum and not lowered: 2 of 5 becomes 5, while a card
    // raised to 6 of 5 is skipped.
    if (card->isMonsterCard() || !card->CardHasValue() || card->GetCardValue() >= card->maxHealth) continue;
    cast.replay.ChangeValue(card, card->maxHealth);
    card->isConsumed = false;
  }
  cast.replay.UseAllAgain();
}

void PlayRevenge(const Cast& cast) {
  const int damage = Board().heroCard->maxHealth - Board().heroCard->health;
  if (damage < 1) return;
  // What the target couldn't absorb, worked out before the blow. With 12 health missing and a
  // target of 5, unmodified damage leaves 7 for each uncovered card beside it.
  const int excess = DamageTo(cast.target, damage) - cast.target->value;
  cast.replay.Strike(cast.target, damage);
  if (excess < 1) return;
  for (const Ref<Card>& card : StruckBeside(cast))
    if (IsInPlay(card) && !card->IsCovered()) cast.replay.Strike(card, excess);
}

void PlaySacrifice(const Cast& cast) {
  const Cards cards = Struck();
  if (cards.IsEmpty()) return;
  // The points are gathered per card and dealt as one blow each, so modifications apply to the sum
  // and not to each point. Health 6 gives 5 points, perhaps 3 and 2 for two cards. With nobody to
  // strike, no health is spent.
  List<int> damage = cards.Select([](const Ref<Card>&) { return 0; });
  for (int& health = Board().heroCard->health; health > 1; --health)
    ++damage[cast.replay.dice.Throw(cards.Count())];
  for (int i = 0; i < cards.Count(); ++i)
    if (damage[i] > 0) cast.replay.Strike(cards[i], damage[i]);
}

void PlayShackle(const Cast& cast) {
  const Cards targets = Spells().GetShackleTargets(cast.spell);
  DoubleActions();
  // Lowered by the doubled count, so 2 actions take 4 off. This isn't a blow, so cards that reach
  // 0 are sent away separately below.
  for (const Ref<Card>& card : targets) cast.replay.RaiseValue(card, -Actions());
  SpendActions();
  LeaveAll(cast, targets.Where([](const Ref<Card>& card) { return card->GetCardValue() == 0; }));
}

void PlayShapeshift(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  hero->health = hero->maxHealth = hero->cardData->maxHealth = CardAbilityController::shapeshiftHealth;
  cast.replay.isUncertain = true;  // the new hero's item may help
}

void PlaySiphon(const Cast& cast) {
  const Cards monsters = Spells().GetAllCardsOfType(CardClass::monster, true);
  // Asked for while the monsters still have their old numbers; the healing itself comes after they
  // have been lowered.
  const int heal = Spells().GetSiphoneHealthAmount(cast.spell);
  for (const Ref<Card>& card : monsters) cast.replay.RaiseValue(card, -cast.amount);
  LeaveAll(cast, monsters.Where([](const Ref<Card>& card) { return card->value == 0; }));
  cast.replay.HealHero(heal);
}

void PlaySpark(const Cast& cast) {
  // The limit for the others is the target's value before the blow: a target of 6 lets the spark
  // reach attackable cards of 6 or less, at half strength.
  const int firstValue = cast.target->GetCardValue();
  cast.replay.Strike(cast.target, cast.amount);
  cast.replay.StrikeAll(Struck().Where([&](const Ref<Card>& card) {
    return card != cast.target && card->GetCardValue() <= firstValue;
  }),
                        HalfOf(cast.amount));
}

void PlaySplinter(const Cast& cast) {
  cast.replay.Leave(cast.target);
  cast.replay.StrikeAll(StruckBeside(cast), 2 * cast.target->value);
}

// Two halves of the card, for the lanes beside it.
void PlaySplit(const Cast& cast) {
  // Asked anew for each half, because the first may take the last free place in a lane.
  const auto openLanes = [&] {
    return cast.NextLanes().Where([](const Ref<LaneController>& lane) { return lane->HasSpaceForCard(); });
  };
  // A value of 1 can't be halved, and without a free place beside it the card can't be split
  // either. In both cases it is simply gone.
  if (cast.target->GetCardValue() == 1 || openLanes().IsEmpty()) return cast.replay.Leave(cast.target);
  Cards halves{cast.target, cast.replay.Copy(cast.target)}, moved;
  while (!halves.IsEmpty()) {
    const Ref<Card> half = cast.replay.dice.Take(halves);
    if (!IsInPlay(half)) continue;
    if (const Ref<LaneController> lane = cast.replay.dice.Pick(openLanes())) {
      cast.replay.AddToLane(half, lane);
      moved.Add(half);
    } else {
      cast.replay.Leave(half);
    }
  }
  // Halved after both have been laid, so on their way into the lanes they still carry the full
  // number. A half that didn't survive the move is skipped.
  for (const Ref<Card>& half : moved.Where(IsInPlay))
    cast.replay.ChangeValue(half, HalfOf(half->GetCardValue()));
}

void PlaySteal(const Cast& cast) {
  const Ref<Card> stolen = DrawIntoBackpack(cast, Board().deck);
  if (!stolen) return;
  // Twice the value as gold, so a card of 4 brings 8. The card is used up afterwards, as its value
  // is needed until then.
  cast.replay.GainGold(2 * stolen->GetCardValue());
  if (stolen->cardClass == CardClass::coin && HasItem(ItemName::Goblet))
    cast.replay.HealHero(AmountOf(ItemName::Goblet));
  cast.replay.Consume(stolen);
}

void PlayStrength(const Cast& cast) {
  for (const Ref<Card>& card : Spells().GetAllPlayerSlotCards()) {
    if (!card->CardHasValue()) continue;
    cast.replay.RaiseValue(card, Spells().GetActionBonus());
    card->isConsumed = false;
  }
  cast.replay.UseAllAgain();
}

void PlaySupport(const Cast& cast) {
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (packed && packed->CardHasValue()) cast.replay.StrikeAll(TopTargets(), packed->GetCardValue());
}

void PlaySwap(const Cast& cast) {
  const Cards others = RevealedBeside(cast).Where(
      [](const Ref<Card>& card) { return Spells().CardIsNotABoss(card) && card->CardHasValue(); });
  const Ref<Card> other = cast.replay.dice.Pick(others);
  if (!other) return;
  // Kept aside because the next line overwrites it.
  const int value = other->GetCardValue();
  cast.replay.ChangeValue(other, cast.target->GetCardValue());
  cast.replay.ChangeValue(cast.target, value);
}

void PlayVision(const Cast& cast) {
  // The monsters are turned up and met first, then the healing follows: an amount of 2 and three
  // monsters heal 6.
  cast.replay.HealHero(cast.amount * TurnUp(cast, Spells().GetAllLaneCards().Where(IsHidden)));
}

// ---------------------------------------------------------------- all spells

using Outcome = void (*)(const Cast&);
// Spells that can't change the hero's fate still need an entry, or `CastSpell` would report them
// as unknown.
void HarmNobody(const Cast&) {}

// Built on the first call and kept. A new spell needs a line here; its function can count on a
// target that was found fitting just before.
const std::map<SpellName, Outcome>& Outcomes() {
  static const std::map<SpellName, Outcome> outcomes{
      {Aim, PlayAim},
      {Alchemy, PlayAlchemy},
      {Ambush, [](const Cast& c) { c.replay.Strike(c.target, c.amount); }},
      {Barrage, PlayBarrage},
      {Bash, PlayBash},
      {Betrayal, PlayBetrayal},
      {Blades, PlayBlades},
      {Bloodgold, PlayBloodgold},
      {Bloodpact, PlayBloodpact},
      {Buff, [](const Cast& c) { c.replay.RaiseValue(c.target, Spells().GetActionBonus()); }},
      {Chaos, PlayChaos},
      {Charm, PlayCharm},
      {Clear, PlayClear},
      {Cleave, [](const Cast& c) { c.replay.StrikeAll(StruckBeside(c), c.amount); }},
      {Crush, [](const Cast& c) { c.replay.StrikeAll(Struck(), 2 * c.lane->currentLaneCards.Count()); }},
      {Deadlyshot, PlayDeadlyshot},
      {Death, PlayDeath},
      {Deny, PlayDeny},
      {Devour, PlayDevour},
      {Discover, [](const Cast& c) { TurnUp(c, c.lane->currentLaneCards.Where(IsHidden)); }},
      {Doom, PlayDoom},
      {Equalize, PlayEqualize},
      {Favor, PlayFavor},
      {Flee, PlayFlee},
      {Focus, PlayFocus},
      {Frenzy, PlayFrenzy},
      {Fuse, PlayFuse},
      {Gaze, HarmNobody},
      {Greed, PlayGreed},
      {Heist, PlayHeist},
      {Horn, PlayHorn},
      {Impale, PlayImpale},
      {Lash, PlayLash},
      {Leak, PlayLeak},
      {Leech, [](const Cast& c) { c.replay.HealHero(c.target->GetCardValue()); }},
      {Map, HarmNobody},
      {Meditate, PlayMeditate},
      {Mirror, PlayMirror},
      {Morph, PlayMorph},
      {Overflow, PlayOverflow},
      {Peek, PlayPeek},
      {Pickpocket, PlayPickpocket},
      {Poise, PlayPoise},
      {Poison, PlayPoison},
      {Pray, [](const Cast&) { SpendActions(); }},
      {Profit, PlayProfit},
      {Push, PlayPush},
      {Refresh, PlayRefresh},
      {Replenish, PlayReplenish},
      {Revenge, PlayRevenge},
      {Sacrifice, PlaySacrifice},
      {Shackle, PlayShackle},
      {Shapeshift, PlayShapeshift},
      {Sharpen, HarmNobody},
      {Siphon, PlaySiphon},
      {Spark, PlaySpark},
      {Splinter, PlaySplinter},
      {Split, PlaySplit},
      {Stab,
       [](const Cast& c) {
         // Half of the top card's value, rounded up, for the strikable cards of its own lane,
         // itself included if it can be struck: 5 gives 3.
         c.replay.StrikeAll(c.lane->currentLaneCards.Where(CanBeStruck), (c.target->GetCardValue() + 1) / 2);
       }},
      {Steal, PlaySteal},
      {Strength, PlayStrength},
      {Study, [](const Cast& c) { c.replay.Become(c.target, CardClass::spell, 0); }},
      {Supply, HarmNobody},
      {Support, PlaySupport},
      {Swap, PlaySwap},
      {Swipe,
       [](const Cast& c) {
         // Uses the plain count, without doubling or spending it: an amount of 2 with 3 actions
         // strikes for 6.
         c.replay.StrikeAll(Spells().GetAllTopCards().Where(IsAttackable), c.amount * Actions());
       }},
      {Vigor, [](const Cast& c) { c.replay.HealHero(Actions() * c.amount, true); }},
      {Vision, PlayVision},
      {Weaken, [](const Cast& c) { c.replay.ChangeValue(c.target, 1); }}};
  return outcomes;
}

// ---------------------------------------------------------------- what the variants add

void PlayFoil(const Cast& cast, const Cards& inPlay) {
  const Cards valued =
      inPlay.Where([](const Ref<Card>& card) { return card->CardHasValue() && !card->isBoss(); });
  Cards monsters = valued.Where([](const Ref<Card>& card) { return card->isMonsterCard(); });
  Cards items = valued.Where([](const Ref<Card>& card) { return card->IsItemCard(); });
  // At most three pairs, and no more than the shorter list allows: 2 monsters and 5 items make 2
  // swaps. `Take` keeps a card from being swapped twice.
  const int swaps = std::min({3, monsters.Count(), items.Count()});
  for (int i = 0; i < swaps; ++i) {
    const Ref<Card> monster = cast.replay.dice.Take(monsters), item = cast.replay.dice.Take(items);
    std::swap(monster->value, item->value);
  }
  if (swaps > 0) cast.replay.UseAllAgain();
}

void PlayVariant(const Cast& cast) {
  using enum CardUI::CardVariant;
  constexpr int amount = CardAbilityController::variantAmount;
  const CardUI::CardVariant variant = cast.spell->cardUI->currentCardVariant;
  // Listed once, before any variant acts, so the branches below work on the same cards.
  const Cards inPlay = Spells().GetAllRevealedLaneAndSlotCards();
  if (variant == holo) cast.replay.StrikeAll(inPlay.Where(IsAttackable), amount);
  if (variant == foil) PlayFoil(cast, inPlay);
  if (variant == negative) {
    for (int i = 0; i < 3; ++i) Board().deck.Add(New<CardData>(CardClass::coin, 3));
    cast.replay.isUncertain = true;  // nobody knows what they will be
  }
  if (variant == gold)
    cast.replay.GainGold(amount * inPlay.CountOf([](const Ref<Card>& card) {
      return card->cardClass == CardClass::coin ||
             (card->cardClass == CardClass::spell && card->cardUI->currentCardVariant == gold);
    }));
  if (variant != poly) return;
  for (const Ref<Card>& card : inPlay)
    if (card->IsItemCard()) cast.replay.RaiseValue(card, amount);
  cast.replay.UseAllAgain();
}

}  // namespace

void DeathWarningReplay::CastSpell() {
  const Ref<Card>& spellCard = move.draggedCard;
  const SpellName spell = spellCard->cardData->cardAbility->cardName;
  // Sends the spell card away unless it has already gone. A usable Tome keeps the card in play and
  // is put to rest instead.
  const auto leave = [&] {
    if (!IsInPlay(spellCard)) return;
    if (!CanUseItem(ItemName::Tome)) return Leave(spellCard);
    Rest(ItemName::Tome);
  };
  const Ref<LaneController>& lane = move.targetLane;
  const Ref<PlayerCardSlot> slot = Board().currentPlayerSlotDragTarget;
  Cast cast{*this, spellCard, lane, {}, AmountOf(spellCard)};
  // The variant acts first, so the effect finds the table as the variant left it. Bloodpact is the
  // exception: its variant follows the effect, on the hero's new health.
  if (spell != Bloodpact) PlayVariant(cast);
  const bool isGone = CardAbilityController::LeavesBeforeEffect(spell);
  // Some spells have to be out of the way before they act. `isGone` makes sure the card doesn't
  // leave a second time at the end, which might cost the Tome its rest.
  if (isGone) leave();

  // The variant may have taken away whom the spell was meant for.
  cast.target = lane ? lane->TopCard() : slot ? slot->currentCard : Ref<Card>();
  CardActionStatus status;
  // Checked again because the variant may have changed the lane. On a slot it is enough that a
  // card lies there. `status` is needed for the call alone and isn't read afterwards.
  const bool isFitting =
      lane ? Spells().CheckIfSpellCanBeUsedOnLane(spellCard, lane, status) : bool(cast.target);
  const auto outcome = Outcomes().find(spell);
  // An unknown spell is logged and has no effect, but its variant and the leaving of the card are
  // still played.
  if (outcome == Outcomes().end())
    LogError("the death warning doesn't know what " + NameOf(spell) + " does");
  else if (move.hasTriggeredSpellAction && isFitting)
    outcome->second(cast);
  if (spell == Bloodpact) PlayVariant(cast);
  if (!isGone) leave();
}
