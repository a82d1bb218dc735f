/*
 * Applies a planned spell to the board of the replay, so that the rest of the replay goes on from
 * what the spell leaves behind. CastSpell finds the target, packs it with the lane and the card's
 * number into a Cast and looks up the spell's function in one table. Those functions read the
 * board through Board() and Spells() and change it mostly through the replay's own methods, such
 * as Strike, RaiseValue and Leave. Values that a blow or a loss would change are read first. Where
 * the result isn't played out, isUncertain is set instead.
 */
#include <algorithm>
#include <map>

#include "board/Card.h"
#include "board/LaneController.h"
#include "cards/CardUI.h"
#include "items/InventoryController.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "spells/SpellSteps.h"
#include "spells/StickerController.h"
#include "warning/DeathWarningReplay.h"

// What each spell does, as far as it can decide about the hero's life. The order is that of the effects in
// spells/SpellEffects*.cpp.

namespace {

using enum CardAbility::CardName;
using Cards = List<Ref<Card>>;
using Lanes = List<Ref<LaneController>>;

// The replay together with what the cast is about.
struct Cast {
  DeathWarningReplay& replay;
  Ref<Card> spell;
  Ref<LaneController> lane;
  // Empty when the move has neither a lane nor a slot, so only the functions of spells that need a
  // target read it.
  Ref<Card> target;  // the top of that lane, or the card in the slot
  int amount;        // the number on the spell card

  Lanes NextLanes() const { return Spells().GetAdjacentLanes(lane); }
};

int Actions() { return Board().currentCardActions; }

Cards Struck() { return Spells().GetAllRevealedLaneCards().Where(IsAttackable); }
Cards TopTargets() { return Spells().GetAllTopCards().Where(CanBeStruck); }
Cards StruckBeside(const Cast& cast) {
  return Spells().GetAttackableCardsInAdjacentLanes(cast.NextLanes());
}
void LeaveAll(const Cast& cast, const Cards& cards) {
  for (const Ref<Card>& card : cards) cast.replay.Leave(card);
}

// ---------------------------------------------------------------- spells that take more than a line

void PlayAlchemy(const Cast& cast) {
  // Become comes first, because the healing reads the value the card has after the change.
  cast.replay.Become(cast.target, CardClass::potion, 2 + cast.replay.dice.Throw(9));
  cast.replay.HealHero(cast.target->value);
  cast.replay.UseAllAgain();
}

void PlayBash(const Cast& cast) {
  // The left hand is asked first, and the first monster or shield found decides: with a value of 0
  // it strikes nothing, and the right hand isn't tried.
  for (const SlotType hand : {SlotType::leftHand, SlotType::rightHand}) {
    const Ref<Card> held = Board().GetPlayerCardSlot(hand)->currentCard;
    if (held && (held->isMonsterCard() || held->cardClass == CardClass::shield))
      return held->value > 0 ? cast.replay.StrikeAll(TopTargets(), held->value) : void();
  }
}

void PlayBetrayal(const Cast& cast) {
  // Lanes without a card that can be struck are left out before the pick, so the dice don't choose
  // a lane where the blow would do nothing.
  const Lanes lanes = cast.NextLanes().Where(
      [](const Ref<LaneController>& lane) { return lane->currentLaneCards.Any(CanBeStruck); });
  if (const Ref<LaneController> lane = cast.replay.dice.Pick(lanes))
    cast.replay.StrikeAll(lane->currentLaneCards.Where(CanBeStruck), cast.target->value);
}

void PlayBloodpact(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  // The health is read and set to 0 in one step, and the healing then uses the raised value: a
  // health of 5 and a target of 3 make 8 to heal.
  cast.replay.RaiseValue(cast.target, std::exchange(hero->health, 0));
  cast.replay.HealHero(cast.target->GetCardValue(), true);
  // The health stood at 0 in between, so death can be decided only after the healing.
  if (hero->health == 0) hero->isDead = true;
}

void PlayCharm(const Cast& cast) {
  const Ref<PlayerCardSlot> slot = cast.spell->currentPlayerCardSlot;
  // A health equal to the target's value is enough. The target goes to the spell's own slot;
  // without one nothing is taken.
  if (Board().heroCard->health >= cast.target->value && slot) cast.replay.TakeInto(slot, cast.target);
}

void PlayClear(const Cast& cast) {
  const Cards tops = Spells().GetAllTopCards().Where(IsRevealed);
  // Counted before the stickers are cleared, and on all revealed top cards, monsters or not: three
  // stickers in all mean 3 damage for each monster on top.
  const int damage = tops.Sum([](const Ref<Card>& card) { return card->stickers.Count(); });
  for (const Ref<Card>& card : tops) card->stickers.Clear();
  if (damage > 0)
    cast.replay.StrikeAll(tops.Where([](const Ref<Card>& card) { return card->isMonsterCard(); }), damage);
}

void PlayDeny(const Cast& cast) {
  // A reference and not a copy, as the target has to move within the lane itself, to index 0.
  Cards& cards = cast.lane->currentLaneCards;
  cards.Remove(cast.target);
  cards.Insert(0, cast.target);
  if (!cast.target->isAttackable) return;
  // The count includes the target, so only the others add to the damage: four cards and an amount
  // of 2 make 6, a target alone in its lane gets 0.
  cast.replay.Strike(cast.target, (cards.Count() - 1) * cast.amount);
  if (HasItem(ItemName::Bola) && cast.target->isMonsterCard()) cast.replay.Strike(cast.target, 3);
}

void PlayDevour(const Cast& cast) {
  // Rounded up, so 7 gives 4, and read before the card leaves.
  const int half = (cast.target->GetCardValue() + 1) / 2;
  cast.replay.Leave(cast.target);
  for (const Ref<LaneController>& lane : cast.NextLanes())
    if (const Ref<Card> top = lane->TopCard(); top && top->CardHasValue()) cast.replay.RaiseValue(top, half);
}

void PlayDoom(const Cast& cast) {
  LeaveAll(cast, Spells().GetAllLaneCards());
  LeaveAll(cast, Spells().GetAllPlayerSlotCards());
  Items().inventoryItems.Clear();
  const Ref<Card> hero = Board().heroCard;
  // The maximum stands on the card and in its data; here, in PlayPoise and in PlayShapeshift both
  // are written together.
  hero->health = hero->maxHealth = hero->cardData->maxHealth = 1;
}

void PlayEqualize(const Cast& cast) {
  Cards cards{cast.target};
  for (const Ref<LaneController>& lane : cast.NextLanes())
    if (const Ref<Card> top = lane->TopCard(); top && top->CardHasValue()) cards.Add(top);
  // Summed as a double so that the division keeps its fraction; halves go to the even number, 2.5
  // to 2 and 3.5 to 4. The target is in the list, so the count is at least 1.
  const double sum = cards.Sum([](const Ref<Card>& card) { return double(card->GetCardValue()); });
  const int average = RoundHalfEven(float(sum / cards.Count()));
  for (const Ref<Card>& card : cards) cast.replay.ChangeValue(card, average);
}

void PlayFlee(const Cast& cast) {
  for (const Ref<Card>& card : Spells().GetAllLaneCards()) cast.replay.ReturnToDeck(card);
  cast.replay.Deal();
}

void PlayFocus(const Cast& cast) {
  Cards cards = Spells().GetAllRevealedLaneAndSlotCards().Where([&](const Ref<Card>& card) {
    return card != cast.spell && (card->IsItemCard() || card->cardClass == CardClass::spell) &&
           card->CardHasValue();
  });
  // In rising order, so First() is the card with the lowest value. With three actions left it
  // gains 12.
  cards.SortBy([](const Ref<Card>& card) { return card->GetCardValue(); });
  if (!cards.IsEmpty()) {
    cast.replay.RaiseValue(cards.First(), 4 * Actions());
    cast.replay.UseAllAgain();
  }
  // The actions are lost even if no card was found, and only now, since the raise above multiplies
  // by them.
  Board().currentCardActions = 0;
}

void PlayGreed(const Cast& cast) {
  const Cards coins = cast.lane->currentLaneCards.Where(
      [](const Ref<Card>& card) { return card->cardClass == CardClass::coin; });
  // Hidden coins add nothing, but they keep the list from being empty: a lane with only hidden
  // coins still strikes, with 0.
  const int damage = coins.Sum([](const Ref<Card>& coin) { return coin->isHidden ? 0 : coin->value; });
  if (!coins.IsEmpty()) cast.replay.StrikeAll(StruckBeside(cast), damage);
}

void PlayHorn(const Cast& cast) {
  for (const Ref<LaneController>& lane : Board().lanes)
    for (const Ref<Card>& monster : Cards(lane->currentLaneCards)) {
      // The loop walks over a copy while blows and pushes change the lane, so the place is looked
      // up anew; below 0 the monster has gone.
      const int index = lane->currentLaneCards.IndexOf(monster);
      if (index < 0 || !monster->isMonsterCard() || monster->isHidden) continue;
      // Index 0 is the back of the lane, where a monster can't be pushed any further. If it dies,
      // the next one may move to index 0 and be struck in its turn.
      if (index == 0)
        cast.replay.Strike(monster, cast.amount);
      else
        cast.replay.PushToBack(monster);
    }
}

void PlayImpale(const Cast& cast) {
  // The target is taken out and the rest turned round, so the blows run down to index 0 and reach
  // the target last. With an amount of 3 the others take 6 each and the target 3.
  Cards below = cast.lane->currentLaneCards.Where(CanBeStruck);
  below.Remove(cast.target);
  below.Reverse();
  cast.replay.StrikeAll(below, 2 * cast.amount);
  cast.replay.Strike(cast.target, cast.amount);
}

void PlayMeditate(const Cast& cast) {
  // The items wake only at the first use; everything below happens at later uses too.
  if (!cast.spell->hasBeenUsed) cast.replay.WakeItems();
  cast.replay.HealHero(3);
  cast.replay.GainGold(3);
  cast.replay.Strike(Spells().GetMeditateTargetCard(), 3);
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (packed && packed->CardHasValue()) cast.replay.RaiseValue(packed, 3);
  cast.replay.UseAllAgain();
}

void PlayPeek(const Cast& cast) { cast.replay.Deal(); }

void PlayPickpocket(const Cast& cast) {
  // No more than the target has: an amount of 5 against a value of 3 steals 3, and the emptied
  // card leaves. The value is lowered directly, not by Strike, so this doesn't count as a blow.
  const int stolen = std::min(cast.amount, cast.target->value);
  cast.target->value -= stolen;
  cast.replay.GainGold(stolen);
  if (cast.target->value == 0) cast.replay.Leave(cast.target);
}

void PlayPoise(const Cast&) {
  const Ref<Card> hero = Board().heroCard;
  // Only the maximum grows, by 4 for each action left; the health stays as it is.
  hero->maxHealth = hero->cardData->maxHealth += 4 * Actions();
  Board().currentCardActions = 0;
}

void PlayPoison(const Cast& cast) {
  const Ref<Card> potion = Spells().GetPotion();
  if (!potion || potion->GetCardValue() < 1) return;
  // The potion leaves before the targets are gathered. The reference still holds the card, so its
  // value can be read afterwards.
  cast.replay.Leave(potion);
  cast.replay.StrikeAll(Struck(), potion->GetCardValue());
}

void PlayProfit(const Cast& cast) {
  // Reckoned before the blow, while the target is still as the blow will find it.
  const int profit =
      Board().GetDamageAfterModificationsAgainstTargetCard(cast.amount, cast.target, true);
  cast.replay.Strike(cast.target, cast.amount);
  cast.replay.GainGold(profit);
}

void PlayPush(const Cast& cast) {
  // A copy, because returning the cards changes the lane. The targets are chosen before that too,
  // and a lane of four cards deals 4 to each.
  const Cards pushed = cast.lane->currentLaneCards;
  const Cards targets = Struck().Where(
      [&](const Ref<Card>& card) { return card->isMonsterCard() && !pushed.Contains(card); });
  for (const Ref<Card>& card : pushed) cast.replay.ReturnToDeck(card);
  cast.replay.StrikeAll(targets, pushed.Count());
}

void PlayRefresh(const Cast& cast) {
  if (cast.spell->hasBeenUsed) return;
  ++Board().currentCardActions;
  cast.replay.WakeItems();
}

void PlayReplenish(const Cast& cast) {
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards()) {
    // A card above its maximum is skipped as well, so the spell doesn't lower a value.
    if (card->isMonsterCard() || !card->CardHasValue() || card->GetCardValue() >= card->maxHealth) continue;
    cast.replay.ChangeValue(card, card->maxHealth);
    card->isConsumed = false;
  }
  cast.replay.UseAllAgain();
}

void PlayRevenge(const Cast& cast) {
  const int damage = Board().heroCard->maxHealth - Board().heroCard->health;
  if (damage < 1) return;
  // Needs the target's value from before the blow: 8 damage, if nothing modifies it, against a
  // value of 5 leaves 3 for the neighbours.
  const int excess = Board().GetDamageAfterModificationsAgainstTargetCard(damage, cast.target, true) -
                     cast.target->value;
  cast.replay.Strike(cast.target, damage);
  if (excess < 1) return;
  // Checked again for each card, since an earlier blow may have changed the lanes.
  for (const Ref<Card>& card : StruckBeside(cast))
    if (IsInPlay(card) && !card->IsCovered()) cast.replay.Strike(card, excess);
}

void PlayShackle(const Cast& cast) {
  const Cards targets = Spells().GetShackleTargets(cast.spell);
  // The actions are read anew for each target, so they may be set to zero only after this loop.
  for (const Ref<Card>& card : targets) cast.replay.RaiseValue(card, -2 * Actions());
  Board().currentCardActions = 0;
  LeaveAll(cast, targets.Where([](const Ref<Card>& card) { return card->GetCardValue() == 0; }));
}

void PlayShapeshift(const Cast& cast) {
  const Ref<Card> hero = Board().heroCard;
  hero->health = hero->maxHealth = hero->cardData->maxHealth = 13;
  cast.replay.isUncertain = true;  // the new hero's item may help
}

void PlaySiphon(const Cast& cast) {
  const Cards monsters = Spells().GetAllCardsOfType(CardClass::monster, true);
  for (const Ref<Card>& card : monsters) cast.replay.RaiseValue(card, -cast.amount);
  LeaveAll(cast, monsters.Where([](const Ref<Card>& card) { return card->value == 0; }));
  // This number comes with the move; it isn't reckoned from what the monsters lost.
  cast.replay.HealHero(cast.replay.move.healAmount);
}

void PlaySpark(const Cast& cast) {
  // Kept from before the first blow, which may lower it: a target that had 6 lets the spark reach
  // all other struck cards of 6 or less.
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

void PlaySupport(const Cast& cast) {
  const Ref<Card> packed = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (packed && packed->CardHasValue()) cast.replay.StrikeAll(TopTargets(), packed->GetCardValue());
}

void PlayVision(const Cast& cast) {
  const int monsters = Spells().GetAllLaneCards().CountOf(
      [](const Ref<Card>& card) { return card->isHidden && card->isMonsterCard(); });
  // Three hidden monsters and an amount of 2 heal 6.
  if (monsters > 0) cast.replay.HealHero(monsters * cast.amount);
}

// ---------------------------------------------------------------- all spells

using Outcome = void (*)(const Cast&);

// Built once, at the first call. An Outcome is a plain function pointer, so the lambdas can't
// capture; what they need has to come through the Cast.
const std::map<SpellName, Outcome>& Outcomes() {
  static const std::map<SpellName, Outcome> outcomes{
      {Alchemy, PlayAlchemy},
      {Ambush, [](const Cast& c) { c.replay.Strike(c.target, c.amount); }},
      {Bash, PlayBash},
      {Betrayal, PlayBetrayal},
      {Bloodgold, [](const Cast& c) { c.replay.Become(c.target, CardClass::coin, c.target->value); }},
      {Bloodpact, PlayBloodpact},
      {Buff, [](const Cast& c) { c.replay.RaiseValue(c.target, 2 * Actions()); }},
      {Charm, PlayCharm},
      {Clear, PlayClear},
      {Cleave, [](const Cast& c) { c.replay.StrikeAll(StruckBeside(c), c.amount); }},
      {Crush, [](const Cast& c) { c.replay.StrikeAll(Struck(), 2 * c.lane->currentLaneCards.Count()); }},
      {Death, [](const Cast& c) { c.replay.Leave(c.target); }},
      {Deny, PlayDeny},
      {Devour, PlayDevour},
      {Doom, PlayDoom},
      {Equalize, PlayEqualize},
      {Flee, PlayFlee},
      {Focus, PlayFocus},
      {Frenzy, [](const Cast&) { Board().currentCardActions = 0; }},
      {Greed, PlayGreed},
      {Horn, PlayHorn},
      {Impale, PlayImpale},
      {Leech, [](const Cast& c) { c.replay.HealHero(c.target->GetCardValue()); }},
      {Meditate, PlayMeditate},
      {Peek, PlayPeek},
      {Pickpocket, PlayPickpocket},
      {Poise, PlayPoise},
      {Poison, PlayPoison},
      {Pray, [](const Cast&) { Board().currentCardActions = 0; }},
      {Profit, PlayProfit},
      {Push, PlayPush},
      {Refresh, PlayRefresh},
      {Replenish, PlayReplenish},
      {Revenge, PlayRevenge},
      {Shackle, PlayShackle},
      {Shapeshift, PlayShapeshift},
      {Siphon, PlaySiphon},
      {Spark, PlaySpark},
      {Splinter, PlaySplinter},
      {Stab,
       [](const Cast& c) {
         // Rounded up, and worked out before the first blow falls, so a target of 5 means 3 for
         // all of them even if it is struck itself.
         c.replay.StrikeAll(c.lane->currentLaneCards.Where(CanBeStruck), (c.target->GetCardValue() + 1) / 2);
       }},
      {Support, PlaySupport},
      {Swipe,
       [](const Cast& c) {
         c.replay.StrikeAll(Spells().GetAllTopCards().Where(IsAttackable), c.amount * Actions());
       }},
      {Vigor, [](const Cast& c) { c.replay.HealHero(Actions() * c.amount, true); }},
      {Vision, PlayVision},
      {Weaken, [](const Cast& c) { c.replay.ChangeValue(c.target, 1); }}};
  return outcomes;
}

}  // namespace

void DeathWarningReplay::CastSpell() {
  // Spells whose result isn't fully played out. Frenzy also has an entry in the table, which takes
  // the actions away.
  static const List<SpellName> uncertain{Morph,    Swap,      Lash, Split,    Chaos,   Leak,
                                         Strength, Sacrifice, Fuse, Overflow, Barrage, Frenzy};
  const Ref<Card>& spellCard = move.draggedCard;
  const SpellName spell = spellCard->cardData->cardAbility->cardName;
  const auto playVariant = [&] {
    const CardUI::CardVariant variant = spellCard->cardUI->currentCardVariant;
    if (variant == CardUI::CardVariant::holo)
      StrikeAll(Spells().GetAllRevealedLaneAndSlotCards().Where(IsAttackable), 3);
    if (variant == CardUI::CardVariant::negative) isUncertain = true;
  };
  const auto leave = [&] {
    // The effect may have removed the card already, as PlayDoom does with all cards in the slots.
    if (!IsInPlay(spellCard)) return;
    // A Tome that can be used keeps the spell card in play and rests in exchange.
    if (!CanUseItem(ItemName::Tome)) return Leave(spellCard);
    Rest(ItemName::Tome);
  };
  // The holo blow falls before the effect, which then finds the board already changed; with
  // Bloodpact it follows the effect.
  if (spell != Bloodpact) playVariant();
  // Remembers that leave() has run, not that the card has gone: the Tome may have kept it, and a
  // second call could then take it away after all.
  const bool isGone = CardAbilityController::LeavesBeforeEffect(spell);
  if (isGone) leave();
  // Without a triggered action the variant and the leaving still count, but the effect doesn't.
  if (move.hasTriggeredSpellAction) {
    const Ref<LaneController>& lane = move.targetLane;
    const Ref<PlayerCardSlot> slot = Board().currentPlayerSlotDragTarget;
    // A lane goes before a slot, and with neither the target stays empty.
    const Ref<Card> target = lane ? lane->TopCard() : slot ? slot->currentCard : Ref<Card>();
    if (const auto outcome = Outcomes().find(spell); outcome != Outcomes().end())
      outcome->second({*this, spellCard, lane, target, AmountOf(spellCard)});
    if (uncertain.Contains(spell)) isUncertain = true;
  }
  if (spell == Bloodpact) playVariant();
  if (!isGone) leave();
}
