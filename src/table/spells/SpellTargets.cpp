#include <map>

#include "platform/base/Log.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

// Where a spell can be cast, as tables, and what stays lit while it is held: what a cast there would touch. A
// spell that no table names is cast on the hero.

namespace {

using enum CardAbility::CardName;
using Target = CardAbilityController::SpellTargetType;
using LaneRef = Ref<LaneController>;
using Cards = List<Ref<Card>>;

SpellName SpellOf(const Ref<Card>& card) { return card->cardData->cardAbility->cardName; }

// ---------------------------------------------------------------- the top card of a lane

bool Any(const Ref<Card>&) { return true; }
bool IsItem(const Ref<Card>& card) { return card->IsItemCard(); }
bool IsMonster(const Ref<Card>& card) { return card->isMonsterCard(); }
bool IsPlainMonster(const Ref<Card>& card) { return card->isMonsterCard() && !card->isBoss(); }
bool HasValue(const Ref<Card>& card) { return card->CardHasValue(); }
bool HasValueAndIsNoBoss(const Ref<Card>& card) {
  return card->CardHasValue() && Spells().CardIsNotABoss(card);
}
bool IsNoChest(const Ref<Card>& card) { return card->cardClass != CardClass::chest; }
bool IsWeakMonster(const Ref<Card>& card) {
  return IsPlainMonster(card) && card->value <= Board().heroCard->health;
}
bool IsInPair(const Ref<Card>& card) { return card->currentLane->currentLaneCards.Count() >= 2; }
bool LiesWithCoin(const Ref<Card>& card) {
  return card->currentLane->currentLaneCards.Any(
      [](const Ref<Card>& each) { return each->cardClass == CardClass::coin; });
}

using CardTest = bool (*)(const Ref<Card>&);
const std::map<SpellName, CardTest>& TopCardTests() {
  static const std::map<SpellName, CardTest> tests{{Push, Any},
                                                   {Stab, Any},
                                                   {Buff, Any},
                                                   {Crush, Any},
                                                   {Equalize, Any},
                                                   {Discover, Any},
                                                   {Death, Any},
                                                   {Morph, IsItem},
                                                   {Alchemy, IsItem},
                                                   {Study, IsItem},
                                                   {Splinter, IsItem},
                                                   {Impale, IsAttackable},
                                                   {Revenge, IsAttackable},
                                                   {Profit, IsAttackable},
                                                   {Spark, IsAttackable},
                                                   {Betrayal, IsMonster},
                                                   {Bloodpact, IsMonster},
                                                   {Weaken, IsPlainMonster},
                                                   {Devour, IsPlainMonster},
                                                   {Leech, HasValue},
                                                   {Split, HasValue},
                                                   {Swap, HasValueAndIsNoBoss},
                                                   {Mirror, IsNoChest},
                                                   {Charm, IsWeakMonster},
                                                   {Greed, LiesWithCoin},
                                                   {Pickpocket, IsMonster},
                                                   {Bloodgold, IsPlainMonster},
                                                   {Ambush, IsAttackable},
                                                   {Deny, IsInPair}};
  return tests;
}

// ---------------------------------------------------------------- the lanes beside

bool HasBeside(const LaneRef& lane, CardTest test) {
  return Spells().GetAdjacentLanes(lane).Any([&](const LaneRef& next) {
    return next->currentLaneCards.Any([&](const Ref<Card>& card) { return IsRevealed(card) && test(card); });
  });
}

const std::map<SpellName, bool (*)(const LaneRef&)>& LaneTests() {
  static const std::map<SpellName, bool (*)(const LaneRef&)> tests{
      {Cleave, [](const LaneRef& lane) { return HasBeside(lane, IsAttackable); }},
      {Overflow, [](const LaneRef& lane) { return HasBeside(lane, Any); }},
      {Fuse, [](const LaneRef& lane) { return lane->HasSpaceForCard() && HasBeside(lane, IsItem); }}};
  return tests;
}

bool IsCastOnHero(SpellName spell) {
  return spell != none && !TopCardTests().contains(spell) && !LaneTests().contains(spell);
}

// ---------------------------------------------------------------- the preview

// In a lane that takes the spell.
Cards Touched(SpellName spell, const LaneRef& lane) {
  const Cards revealed = lane->currentLaneCards.Where(IsRevealed);
  if (spell == Stab || LaneTests().contains(spell)) return revealed;
  if (spell == Greed)
    return revealed.Where([](const Ref<Card>& card) { return card->cardClass == CardClass::coin; });
  if (spell == Discover && !lane->currentLaneCards.Any(IsHidden)) return {};
  return {lane->TopCard()};
}

}  // namespace

Target CardAbilityController::GetSpellTargetType(Ref<Card> spellCard) const {
  const SpellName spell = SpellOf(spellCard);
  if (spell == Morph || spell == Alchemy) return Target::LaneOrEquippedCard;
  return IsCastOnHero(spell) ? Target::Hero : Target::Lane;
}

bool CardAbilityController::CheckIfSpellCanActivateVariant(Ref<Card> spellCard) const {
  return spellCard->cardUI->currentCardVariant != CardUI::CardVariant::normal;
}

bool CardAbilityController::CanSpellBeUsedOnHero(Ref<Card> spellCard) const {
  return CheckIfSpellCanActivateVariant(spellCard) || IsCastOnHero(SpellOf(spellCard));
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnSlot(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  const bool isHero = targetSlot->playerCardSlotType == SlotType::hero;
  if (spell == Morph || spell == Alchemy) return !isHero && targetSlot->currentCard;
  if (spell == none) LogError(NameOf(spell) + " NOT IMPLEMENTED");
  if (!isHero || !IsCastOnHero(spell)) return false;
  if (spell == Siphon) status.healAmount = GetSiphoneHealthAmount(spellCard);
  return true;
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnLane(Ref<Card> spellCard, LaneRef targetLane,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  if (spell == Cleave) status.targetCards = GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane));
  if (const auto test = LaneTests().find(spell); test != LaneTests().end()) return test->second(targetLane);

  const auto test = TopCardTests().find(spell);
  const Ref<Card> top = targetLane->TopCard();
  if (test == TopCardTests().end() || !top || !test->second(top)) return false;
  status.targetCard = top;
  return true;
}

SpellTargetInfo CardAbilityController::GetTargetCardsForSpell(Ref<Card> spellCard) const {
  const SpellName spell = SpellOf(spellCard);
  SpellTargetInfo info;
  info.canTargetAllLanes = spell == Push || spell == Crush;
  if (info.canTargetAllLanes) return info;
  for (const LaneRef& lane : Board().lanes)
    if (CardActionStatus status; lane->TopCard() && CheckIfSpellCanBeUsedOnLane(spellCard, lane, status))
      info.targetCards.AddAll(Touched(spell, lane));
  if (GetSpellTargetType(spellCard) == Target::LaneOrEquippedCard)
    info.targetCards.AddAll(GetAllPlayerSlotCards());
  return info;
}
