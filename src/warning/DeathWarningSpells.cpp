#include <map>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "cards/CardUI.h"
#include "platform/base/Log.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"
#include "spells/SpellSteps.h"
#include "warning/DeathWarningController.h"
#include "warning/DeathWarningReplay.h"

// What each spell does to the replay: to the hero's health, to the next turn's attackers, to the verdict.

namespace {

using enum CardAbility::CardName;
using Cards = List<Ref<Card>>;
using Lanes = List<Ref<LaneController>>;

// The replay together with what the cast is about.
struct Cast {
  DeathWarningReplay& replay;
  Ref<Card> spell;
  Ref<LaneController> lane;
  Ref<Card> top;  // of that lane
  int amount;     // the number on the spell card

  const Cards& LaneCards() const { return lane->currentLaneCards; }
  Lanes NextLanes() const { return Spells().GetAdjacentLanes(lane); }
};

int Actions() { return Board().currentCardActions; }

Cards TopTargets() {  // the revealed ones
  return Spells().GetAllTopCards().Where(CanBeStruck);
}
Cards TopsOf(const Lanes& lanes) {
  return lanes.Select([](const Ref<LaneController>& lane) { return lane->TopCard(); })
      .Where([](const Ref<Card>& card) { return bool(card); });
}

void StrikeAll(const Cast& cast, const Cards& targets, int damage) {
  for (const Ref<Card>& target : targets) cast.replay.Strike(target, damage);
}
void StrikeAllModified(const Cast& cast, const Cards& targets, int damage) {
  for (const Ref<Card>& target : targets) cast.replay.Strike(target, ModifiedDamage(damage, target));
}

// ---------------------------------------------------------------- spells that take more than a line

void PlayBash(const Cast& cast) {
  const Ref<Card> right = Board().GetPlayerCardSlot(SlotType::rightHand)->currentCard;
  const Ref<Card> left = Board().GetPlayerCardSlot(SlotType::leftHand)->currentCard;
  if (const Ref<Card> other = left == cast.spell ? right : left)
    StrikeAllModified(cast, TopTargets(), other->value);
}

void PlayHorn(const Cast& cast) {
  for (const Ref<LaneController>& lane : Board().lanes) {
    for (const Ref<Card>& card : lane->currentLaneCards) {
      if (!IsRevealed(card) || !card->isMonsterCard()) continue;
      if (card == lane->currentLaneCards.First())
        cast.replay.Strike(card, ModifiedDamage(cast.amount, card));
      else
        cast.replay.CallOff(card);  // it flees to the bottom
    }
  }
}

void PlayMeditate(const Cast& cast) {
  if (const Ref<Card> target = Spells().GetMeditateTargetCard()) cast.replay.Strike(target, 3);
  cast.replay.Heal(3);
  cast.replay.itemRefreshUsed = true;
}

void PlayImpale(const Cast& cast) {
  cast.replay.Strike(cast.top, cast.amount);
  for (const Ref<Card>& card : cast.LaneCards().Where(CanBeStruck))
    if (card != cast.top) cast.replay.Lower(card, 2 * cast.amount);
}

void PlayVision(const Cast& cast) {
  const int monsters = Spells().GetAllLaneCards().CountOf(
      [](const Ref<Card>& card) { return card->isHidden && card->isMonsterCard(); });
  if (monsters >= 1) cast.replay.Heal(cast.amount * monsters);
}

void PlayPush(const Cast& cast) {
  for (const Ref<Card>& card : Spells().GetRevealedMonsterCardsInAdjacentLanes(cast.NextLanes()))
    cast.replay.Lower(card, cast.LaneCards().Count());
  for (const Ref<Card>& card : cast.LaneCards()) cast.replay.CallOff(card);
}

void PlaySupport(const Cast& cast) {
  const Ref<Card> held = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard;
  if (held && held->CardHasValue()) StrikeAll(cast, TopTargets(), held->GetCardValue());
}

void PlayPeek(const Cast& cast) {
  DeathWarningController& controller = cast.replay.controller;
  cast.replay.spellForcesWarning =
      !controller.GetAutoAttackingMonstersNextTurn(cast.replay.draggedCard).IsEmpty() &&
      !Board().deck.IsEmpty();
  controller.spellCheckHasNoCertainOutcome = true;
}

void PlayStab(const Cast& cast) {
  int above = 0;  // the values of the revealed cards above
  for (int i = cast.LaneCards().Count() - 1; i >= 0; --i) {
    const Ref<Card>& card = cast.LaneCards()[i];
    if (card != cast.top && CanBeStruck(card)) cast.replay.Lower(card, above);
    if (IsRevealed(card)) above += card->GetCardValue();
  }
}

void PlayEqualize(const Cast& cast) {
  Cards cards{cast.top};
  cards.AddAll(TopsOf(cast.NextLanes()).Where([](const Ref<Card>& card) { return card->CardHasValue(); }));
  const int sum = cards.Sum([](const Ref<Card>& card) { return card->GetCardValue(); });
  const int average = RoundHalfEven(double(sum) / cards.Count());
  for (const Ref<Card>& card : cards) cast.replay.SetAttack(card, average);
}

void PlayGreed(const Cast& cast) {
  const int coins =
      cast.LaneCards()
          .Where([](const Ref<Card>& card) { return IsRevealed(card) && card->cardClass == CardClass::coin; })
          .Sum([](const Ref<Card>& card) { return card->value; });
  StrikeAll(cast, Spells().GetAttackableCardsInAdjacentLanes(cast.NextLanes()), coins);
}

void PlayBloodpact(const Cast& cast) {
  const int sum = Board().heroCard->health + cast.top->GetCardValue();
  cast.replay.SetAttack(cast.top, sum);
  cast.replay.playerHealth = cast.replay.IsHealingBlocked() ? 0 : sum;
}

void PlayDevour(const Cast& cast) {
  cast.replay.CallOff(cast.top);
  const int half = (cast.top->GetCardValue() + 1) / 2;
  for (const Ref<Card>& card : TopsOf(cast.NextLanes())) cast.replay.Lower(card, -half);  // they grow
}

void PlayPoison(const Cast& cast) {
  const Ref<Card> potion = Spells().GetPotion();
  if (!potion) return;
  for (const MonsterInfo& monster : cast.replay.autoAttackingMonsters)
    monster.cardData->value = std::max(0, monster.cardData->value - potion->GetCardValue());
}

// ---------------------------------------------------------------- all spells

using Outcome = void (*)(const Cast&);

const std::map<SpellName, Outcome>& Outcomes() {
  static const std::map<SpellName, Outcome> outcomes{
      // struck cards: the damage is modified, and rage monsters strike back
      {Bash, PlayBash},
      {Horn, PlayHorn},
      {Cleave, [](const Cast& c) { StrikeAllModified(c, c.replay.move.targetCards, c.amount); }},
      // the damage is what it is
      {Meditate, PlayMeditate},
      {Impale, PlayImpale},
      {Revenge,
       [](const Cast& c) {
         const int lost = Board().heroCard->maxHealth - Board().heroCard->health;
         if (lost >= 1) c.replay.Strike(c.top, lost);
       }},
      {Support, PlaySupport},
      {Crush,
       [](const Cast& c) {
         StrikeAll(c, Spells().GetAllLaneCards().Where(CanBeStruck), 2 * c.LaneCards().Count());
       }},
      {Swipe,
       [](const Cast& c) {
         StrikeAll(c, Spells().GetAllTopCards().Where(IsAttackable), c.amount * Actions());
       }},
      {Profit, [](const Cast& c) { c.replay.Strike(c.top, c.spell->GetCardValue()); }},
      {Spark, [](const Cast& c) { c.replay.Strike(c.top, c.spell->GetCardValue()); }},
      {Greed, PlayGreed},
      {Splinter,
       [](const Cast& c) {
         StrikeAll(c, Spells().GetAttackableCardsInAdjacentLanes(c.NextLanes()), c.top->value);
       }},
      // only the attackers get weaker
      {Aim,
       [](const Cast& c) {
         for (const Ref<Card>& card : Spells().GetAllLaneCards())
           if (card->isHidden && card->isAttackable) c.replay.Lower(card, ModifiedDamage(c.amount, card));
       }},
      {Ambush, [](const Cast& c) { c.replay.Lower(c.top, ModifiedDamage(c.amount, c.top)); }},
      {Pickpocket, [](const Cast& c) { c.replay.Lower(c.top, c.amount); }},
      {Push, PlayPush},
      {Stab, PlayStab},
      {Weaken, [](const Cast& c) { c.replay.SetAttack(c.top, 1); }},
      {Equalize, PlayEqualize},
      {Devour, PlayDevour},
      {Poison, PlayPoison},
      {Shackle,
       [](const Cast& c) {
         for (const Ref<Card>& card : Spells().GetShackleTargets(c.spell))
           c.replay.Lower(card, 2 * Actions());
       }},
      // an attacker is gone
      {Bloodgold,
       [](const Cast& c) {
         if (c.top->isMonsterCard() && !c.top->isBoss()) c.replay.CallOff(c.top);
       }},
      {Deny, [](const Cast& c) { c.replay.CallOff(c.top); }},
      {Death, [](const Cast& c) { c.replay.CallOff(c.top); }},
      {Charm,
       [](const Cast& c) {
         if (Board().heroCard->health >= c.top->value) c.replay.CallOff(c.top);
       }},
      // the hero's health
      {Vision, PlayVision},
      {Siphon, [](const Cast& c) { c.replay.Heal(c.replay.move.healAmount); }},
      {Leech, [](const Cast& c) { c.replay.Heal(c.top->GetCardValue()); }},
      {Vigor,
       [](const Cast& c) {
         if (!c.replay.IsHealingBlocked()) c.replay.playerHealth += Actions() * c.amount;
       }},
      {Bloodpact, PlayBloodpact},
      {Doom,
       [](const Cast& c) {
         c.replay.playerHealth = 1;
         c.replay.autoAttackingMonsters.Clear();
       }},
      {Shapeshift, [](const Cast& c) { c.replay.playerHealth = 13; }},
      // the verdict
      {Replenish, [](const Cast& c) { c.replay.spellSparesHero = true; }},
      {Flee, [](const Cast& c) { c.replay.spellSparesHero = true; }},
      {Peek, PlayPeek},
      {Refresh, [](const Cast& c) { c.replay.itemRefreshUsed = true; }}};
  return outcomes;
}

}  // namespace

void DeathWarningReplay::CastSpell() {
  static const List<SpellName> uncertain{Morph, Swap,     Alchemy,   Betrayal, Lash,     Split,   Chaos,
                                         Leak,  Strength, Sacrifice, Fuse,     Overflow, Barrage, Frenzy};
  static const List<SpellName> harmless{Sharpen, Deadlyshot, Study, Mirror,   Heist, Buff, Blades, Supply,
                                        Clear,   Steal,      Map,   Discover, Favor, Pray, Focus,  Poise};
  const Ref<Card>& spellCard = move.draggedCard;
  if (move.hasTriggeredCardVariantAction) {
    const CardUI::CardVariant variant = spellCard->cardUI->currentCardVariant;
    negativeVariantCast = variant == CardUI::CardVariant::negative;
    if (variant == CardUI::CardVariant::holo)
      for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards())
        if (card->isAttackable) Strike(card, ModifiedDamage(3, card));
  }
  if (!move.hasTriggeredSpellAction) return;

  const SpellName spell = spellCard->cardData->cardAbility->cardName;
  const Ref<LaneController>& lane = move.targetLane;
  if (const auto outcome = Outcomes().find(spell); outcome != Outcomes().end())
    outcome->second({*this, spellCard, lane, lane ? lane->TopCard() : Ref<Card>(), AmountOf(spellCard)});
  else if (uncertain.Contains(spell))
    controller.spellCheckHasNoCertainOutcome = true;
  else if (!harmless.Contains(spell))
    Log("SPELL CHECK NOT IMPLEMENTED FOR: " + NameOf(spell));
}
