/*
 * Decides where a spell may be cast, from three tables keyed by spell: a test on the top card of a
 * lane, a test on a whole lane, and a function that lists the cards for the preview. A spell in
 * neither of the two test tables counts as cast on the hero, so the tables also settle the kind of
 * target. The class methods at the end look spells up there; the tests at the drop write what they
 * found into the caller's status, while the preview returns a fresh SpellTargetInfo.
 */
#include <functional>
#include <map>

#include "board/BoardController.h"
#include "board/Card.h"
#include "board/LaneController.h"
#include "cards/CardUI.h"
#include "platform/base/Log.h"
#include "run/RunAccess.h"
#include "spells/CardAbilityController.h"

// Where a spell can be cast, as tables. The preview while a spell is held and the test at its drop differ in
// places: the preview shows what it touches, the test decides.

namespace {

using enum CardAbility::CardName;
using Target = CardAbilityController::SpellTargetType;
using LaneRef = Ref<LaneController>;
using Cards = List<Ref<Card>>;

// Needs a card that carries both card data and an ability; neither is checked on the way.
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
// The limit is included: with a hero at health 7, a monster worth 7 passes and one worth 8 does
// not. Health is read at each call, so the answer moves with the hero.
bool IsWeakMonster(const Ref<Card>& card) {
  return IsPlainMonster(card) && card->value <= Board().heroCard->health;
}
// The count includes the card itself, so 2 means that one more card shares its lane.
bool IsInPair(const Ref<Card>& card) { return card->currentLane->currentLaneCards.Count() >= 2; }
// The coin may lie at any depth, may be hidden, and may be the tested card itself.
bool LiesWithCoin(const Ref<Card>& card) {
  return card->currentLane->currentLaneCards.Any(
      [](const Ref<Card>& each) { return each->cardClass == CardClass::coin; });
}

using CardTest = bool (*)(const Ref<Card>&);
// An entry here also takes the spell away from the hero, through IsCastOnHero. Keep a spell in
// this table or in LaneTests, not in both: CheckIfSpellCanBeUsedOnLane asks LaneTests first and
// would not get as far as the entry here.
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
  // One fitting card in one neighbour is enough, at any depth of that lane. IsRevealed comes
  // first, so the test is not run on cards that fail it.
  return Spells().GetAdjacentLanes(lane).Any([&](const LaneRef& next) {
    return next->currentLaneCards.Any([&](const Ref<Card>& card) { return IsRevealed(card) && test(card); });
  });
}

// These tests look at lanes and not at a top card, so Cleave and Overflow can be cast on an empty
// lane as long as a neighbour has a fitting card. Fuse also needs room in the lane it is dropped
// on.
const std::map<SpellName, bool (*)(const LaneRef&)>& LaneTests() {
  static const std::map<SpellName, bool (*)(const LaneRef&)> tests{
      {Cleave, [](const LaneRef& lane) { return HasBeside(lane, IsAttackable); }},
      {Overflow, [](const LaneRef& lane) { return HasBeside(lane, Any); }},
      {Fuse, [](const LaneRef& lane) { return lane->HasSpaceForCard() && HasBeside(lane, IsItem); }}};
  return tests;
}

// Found by exclusion: a spell new to the enum counts as cast on the hero until it gets an entry in
// one of the two tables.
bool IsCastOnHero(SpellName spell) {
  return spell != none && !TopCardTests().contains(spell) && !LaneTests().contains(spell);
}

// ---------------------------------------------------------------- the preview

Cards TopCards(CardTest test, bool isRevealedOnly) {
  // The hidden check comes before the test, so with isRevealedOnly the test never sees a hidden
  // card. Without it, hidden cards are tested like the others.
  return Spells().GetAllTopCards().Where(
      [&](const Ref<Card>& card) { return (!isRevealedOnly || !card->isHidden) && test(card); });
}
Cards AllCards(CardTest test, bool isRevealedOnly) {
  return Spells().GetAllLaneCards().Where(
      [&](const Ref<Card>& card) { return (!isRevealedOnly || !card->isHidden) && test(card); });
}
bool IsCoin(const Ref<Card>& card) { return card->cardClass == CardClass::coin; }

// The items on top come first, hidden ones included, then those in the slots in the order of the
// list below. An empty slot, or one with something other than an item, adds nothing.
Cards ItemsOnTopAndInSlots() {
  Cards cards = TopCards(IsItem, false);
  for (const SlotType type : {SlotType::leftHand, SlotType::rightHand, SlotType::hero, SlotType::backpack})
    if (const Ref<Card> card = Board().GetPlayerCardSlot(type)->currentCard; card && IsItem(card))
      cards.Add(card);
  return cards;
}

Cards HiddenCardsAndTheirTops() {
  Cards cards;
  for (const LaneRef& lane : Board().lanes) {
    const Cards hidden = lane->currentLaneCards.Where(IsHidden);
    // A lane with nothing hidden adds nothing, not even its top card. Past this line the lane
    // holds at least one card, so there is a top to add.
    if (hidden.IsEmpty()) continue;
    cards.AddAll(hidden);
    cards.Add(lane->TopCard());
  }
  return cards;
}

// Only the table is kept. Its functions capture nothing and read the board anew at each call, so a
// preview follows the cards as they move.
const std::map<SpellName, Cards (*)()>& Previews() {
  static const std::map<SpellName, Cards (*)()> previews = [] {
    std::map<SpellName, Cards (*)()> all;
    // Assigns rather than inserts: if a spell were named in two calls, the later one would count.
    const auto add = [&](std::initializer_list<SpellName> spells, Cards (*preview)()) {
      for (const SpellName spell : spells) all[spell] = preview;
    };
    add({Deny, Leech, Mirror, Buff, Equalize, Death}, [] { return TopCards(Any, false); });
    add({Swap},
        [] { return TopCards([](const Ref<Card>& c) { return c->CardHasValue() && !c->isBoss(); }, false); });
    add({Split}, [] { return TopCards(HasValue, false); });
    add({Ambush, Impale, Betrayal, Revenge, Profit}, [] { return TopCards(IsAttackable, true); });
    add({Pickpocket, Spark, Bloodpact}, [] { return TopCards(IsMonster, true); });
    // Charm is shown here without a look at the hero's health: at health 7 a revealed monster
    // worth 9 is listed, but IsWeakMonster refuses the drop.
    add({Bloodgold, Weaken, Charm, Devour}, [] { return TopCards(IsPlainMonster, true); });
    add({Morph, Alchemy}, ItemsOnTopAndInSlots);
    add({Study, Splinter}, [] { return AllCards(IsItem, false); });
    add({Stab}, [] { return AllCards(Any, true); });
    // Greed shows the coins themselves, while its drop gives the top card of the lane as the
    // target.
    add({Greed}, [] { return AllCards(IsCoin, true); });
    add({Discover}, HiddenCardsAndTheirTops);
    return all;
  }();
  return previews;
}

}  // namespace

Target CardAbilityController::GetSpellTargetType(Ref<Card> spellCard) const {
  const SpellName spell = SpellOf(spellCard);
  // Has to come first: both spells are in TopCardTests and would otherwise come out as Lane,
  // without the equipped cards.
  if (spell == Morph || spell == Alchemy) return Target::LaneOrEquippedCard;
  // The comparison goes by the order of the enum: a spell declared after Shapeshift is Lane here,
  // whatever IsCastOnHero says of it.
  return spell <= Shapeshift && IsCastOnHero(spell) ? Target::Hero : Target::Lane;
}

bool CardAbilityController::CheckIfSpellCanActivateVariant(Ref<Card> spellCard) const {
  return spellCard->cardUI->currentCardVariant != CardUI::CardVariant::normal;
}

// A card in any variant but the normal one passes whatever its spell is. Otherwise it must be a
// hero spell, and Refresh is left out.
bool CardAbilityController::CanSpellBeUsedOnHero(Ref<Card> spellCard) const {
  const SpellName spell = SpellOf(spellCard);
  return CheckIfSpellCanActivateVariant(spellCard) || (IsCastOnHero(spell) && spell != Refresh);
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnSlot(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  const bool isHero = targetSlot->playerCardSlotType == SlotType::hero;
  // Any occupied slot except the hero's will do; what kind of card lies there is not tested here.
  if (spell == Morph || spell == Alchemy) return !isHero && targetSlot->currentCard;
  // Logging does not end the call. The next line refuses `none`, because IsCastOnHero is false for
  // it.
  if (spell == none) LogError(NameOf(spell) + " NOT IMPLEMENTED");
  if (!isHero || !IsCastOnHero(spell)) return false;
  if (spell == Siphon) status.healAmount = GetSiphoneHealthAmount(spellCard);
  return true;
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnLane(Ref<Card> spellCard, LaneRef targetLane,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  // Filled before the lane is judged, so status.targetCards is set even when Cleave is then
  // refused.
  if (spell == Cleave) status.targetCards = GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane));
  // Spells with a lane test end here and leave status.targetCard as it was.
  if (const auto test = LaneTests().find(spell); test != LaneTests().end()) return test->second(targetLane);

  const auto test = TopCardTests().find(spell);
  const Ref<Card> top = targetLane->TopCard();
  // Refuses hero spells, which have no entry, and lanes without a card, before the test can touch
  // a null card.
  if (test == TopCardTests().end() || !top || !test->second(top)) return false;
  status.targetCard = top;
  return true;
}

SpellTargetInfo CardAbilityController::GetTargetCardsForSpell(Ref<Card> spellCard) const {
  // None of these five has an entry in Previews, so they return the flag with an empty list. A
  // hero spell returns neither flag nor cards.
  static const List<SpellName> onAnyLane{Cleave, Push, Crush, Fuse, Overflow};
  const SpellName spell = SpellOf(spellCard);
  SpellTargetInfo info;
  info.canTargetAllLanes = onAnyLane.Contains(spell);
  if (const auto preview = Previews().find(spell); preview != Previews().end())
    info.targetCards = preview->second();
  return info;
}
