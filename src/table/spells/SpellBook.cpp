/*
 * Maps spell names to their pages: a target rule, an effect and the moment the card leaves. The
 * rules are small tests on a lane's top card or on the lanes beside it; they keep no state and
 * read the board afresh at each call. The effects forward to the routines of
 * `CardAbilityController` and run when `CoCast` hands them a `Cast`. `FindSpell` is the way in,
 * and its first call builds the table, which stays unchanged afterwards.
 */
#include "table/spells/SpellBook.h"

#include <map>

#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"

namespace {

using LaneRef = Ref<LaneController>;
using Place = SpellPage::Place;
using CardTest = bool (*)(const Ref<Card>&);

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
// The hero's present health is the limit, and equal still counts: with health 7 a plain monster of
// 7 qualifies and one of 8 does not. A boss fails whatever its value.
bool IsWeakMonster(const Ref<Card>& card) {
  return IsPlainMonster(card) && card->value <= Board().heroCard->health;
}
bool IsInPair(const Ref<Card>& card) { return card->currentLane->currentLaneCards.Count() >= 2; }
// The coin may be the top card itself or lie beneath it; whether it is revealed plays no part.
bool LiesWithCoin(const Ref<Card>& card) {
  return card->currentLane->currentLaneCards.Any(
      [](const Ref<Card>& each) { return each->cardClass == CardClass::coin; });
}

// ---------------------------------------------------------------- the lanes beside

bool HasBeside(const LaneRef& lane, CardTest test) {
  // Tries the revealed cards of a neighbouring lane at any depth, not just its top one. The
  // revealed check comes first, so a hidden card never reaches the test.
  return Spells().GetAdjacentLanes(lane).Any([&](const LaneRef& next) {
    return next->currentLaneCards.Any([&](const Ref<Card>& card) { return IsRevealed(card) && test(card); });
  });
}
bool HasVictimBeside(const LaneRef& lane) { return HasBeside(lane, IsAttackable); }
bool HasCardBeside(const LaneRef& lane) { return HasBeside(lane, Any); }
// The space must be in the target lane, the item in a lane beside it; the target lane itself need
// not hold an item.
bool CanTakeItemFromBeside(const LaneRef& lane) { return lane->HasSpaceForCard() && HasBeside(lane, IsItem); }

// ---------------------------------------------------------------- the book

constexpr SpellPage::Target hero;
constexpr SpellPage::Target On(CardTest topCard) { return {Place::Lane, topCard}; }
// A cast has either a lane or a slot, so the effects of these pages take `cast.target`, which is
// filled in for both.
constexpr SpellPage::Target OnOrInSlot(CardTest topCard) { return {Place::LaneOrSlot, topCard}; }
// Leaves the top card test null and judges the lane as a whole, so a rule given here must cope
// with an empty lane.
constexpr SpellPage::Target Into(bool (*lane)(const LaneRef&)) { return {Place::Lane, nullptr, lane}; }

// The lambda captures nothing, as it must to turn into the plain pointer `SpellPage::effect`. The
// cast to void keeps calls without arguments, such as `CoDoom()`, from raising an unused parameter
// warning, and the comma then returns the routine.
#define DOES(call) [](const Cast& cast) { return (void)cast, Spells().call; }

const std::map<SpellName, SpellPage>& Book() {
  using enum CardAbility::CardName;
  using enum SpellPage::SpellCard;
  // A page without a third entry gets `LeavesAfter`, so an effect that needs its card gone first,
  // or deals with it alone, has to say so here. A key listed twice gives no error, yet just one of
  // its pages stays.
  static const std::map<SpellName, SpellPage> book{
      {Bloodgold, {On(IsPlainMonster), DOES(CoBloodgold(cast.lane))}},
      {Impale, {On(IsAttackable), DOES(CoImpale(cast.spell, cast.lane))}},
      {Deny, {On(IsInPair), DOES(CoDeny(cast.spell, cast.lane))}},
      {Cleave, {Into(HasVictimBeside), DOES(CoCleave(cast.spell, cast.lane))}},
      {Push, {On(Any), DOES(CoPush(cast.spell, cast.lane))}},
      {Swap, {On(HasValueAndIsNoBoss), DOES(CoSwap(cast.lane))}},
      {Leech, {On(HasValue), DOES(CoLeech(cast.lane))}},
      {Betrayal, {On(IsMonster), DOES(CoBetrayal(cast.lane))}},
      {Revenge, {On(IsAttackable), DOES(CoRevenge(cast.lane))}},
      {Study, {On(IsItem), DOES(CoStudy(cast.lane))}},
      {Mirror, {On(IsNoChest), DOES(CoMirror(cast.lane))}},
      {Split, {On(HasValue), DOES(CoSplit(cast.spell, cast.lane))}},
      {Stab, {On(Any), DOES(CoStab(cast.spell, cast.lane))}},
      {Buff, {On(Any), DOES(CoBuff(cast.spell, cast.target))}},
      {Crush, {On(Any), DOES(CoCrush(cast.lane))}},
      {Weaken, {On(IsPlainMonster), DOES(CoWeaken(cast.spell, cast.lane))}},
      {Equalize, {On(Any), DOES(CoEqualize(cast.spell, cast.lane))}},
      {Profit, {On(IsAttackable), DOES(CoProfit(cast.spell, cast.lane))}},
      {Greed, {On(LiesWithCoin), DOES(CoGreed(cast.spell, cast.lane))}},
      {Discover, {On(Any), DOES(CoDiscover(cast.spell, cast.lane))}},
      {Splinter, {On(IsItem), DOES(CoSplinter(cast.spell, cast.lane))}},
      {Spark, {On(IsAttackable), DOES(CoSpark(cast.spell, cast.lane))}},
      {Fuse, {Into(CanTakeItemFromBeside), DOES(CoFuse(cast.spell, cast.lane))}},
      {Overflow, {Into(HasCardBeside), DOES(CoOverflow(cast.spell, cast.lane))}},
      {Bloodpact, {On(IsMonster), DOES(CoBloodpact(cast.spell, cast.lane))}},
      {Charm, {On(IsWeakMonster), DOES(CoCharm(cast.spell, cast.lane))}},
      {Devour, {On(IsPlainMonster), DOES(CoDevour(cast.spell, cast.lane))}},
      {Death, {On(Any), DOES(CoDeath(cast.spell, cast.lane))}},
      {Ambush, {On(IsAttackable), DOES(CoAmbush(cast.spell, cast.lane)), IsTheEffectsBusiness}},
      {Pickpocket, {On(IsMonster), DOES(CoPickpocket(cast.spell, cast.lane)), IsTheEffectsBusiness}},

      {Morph, {OnOrInSlot(IsItem), DOES(CoMorph(cast.target))}},
      {Alchemy, {OnOrInSlot(IsItem), DOES(CoAlchemy(cast.target))}},

      {Sharpen, {hero, DOES(CoSharpen(cast.spell, cast.slot))}},
      {Bash, {hero, DOES(CoBash(cast.spell, cast.slot))}},
      {Horn, {hero, DOES(CoHorn(cast.spell))}},
      {Vision, {hero, DOES(CoVision(cast.spell, cast.slot))}},
      {Replenish, {hero, DOES(CoReplenish(cast.spell, cast.slot))}},
      {Siphon, {hero, DOES(CoSiphon(cast.spell, cast.slot))}},
      {Flee, {hero, DOES(CoFlee(cast.spell))}},
      {Lash, {hero, DOES(CoLash(cast.spell))}},
      {Deadlyshot, {hero, DOES(CoDeadlyshot(cast.spell))}},
      {Heist, {hero, DOES(CoHeist(cast.spell))}},
      {Support, {hero, DOES(CoSupport(cast.spell))}},
      {Peek, {hero, DOES(CoPeek(cast.spell))}},
      {Chaos, {hero, DOES(CoChaos(cast.spell))}},
      {Leak, {hero, DOES(CoLeak(cast.spell))}},
      {Vigor, {hero, DOES(CoVigor(cast.spell))}},
      {Strength, {hero, DOES(CoStrength(cast.spell))}},
      {Swipe, {hero, DOES(CoSwipe(cast.spell))}},
      {Blades, {hero, DOES(CoBlades(cast.spell))}},
      {Supply, {hero, DOES(CoSupply(cast.spell))}},
      {Clear, {hero, DOES(CoPurge())}},
      {Steal, {hero, DOES(CoSteal(cast.spell))}},
      {Map, {hero, DOES(CoMap(cast.spell))}},
      {Sacrifice, {hero, DOES(CoSacrifice(cast.spell))}},
      {Favor, {hero, DOES(CoFavor())}},
      {Doom, {hero, DOES(CoDoom()), LeavesBefore}},
      {Shapeshift, {hero, DOES(CoShapeshift()), LeavesBefore}},
      {Gaze, {hero, DOES(CoGaze(cast.spell)), LeavesBefore}},
      {Poison, {hero, DOES(CoPoison(cast.spell)), LeavesBefore}},
      {Barrage, {hero, DOES(CoBarrage(cast.spell)), LeavesBefore}},
      {Pray, {hero, DOES(CoPray(cast.spell)), LeavesBefore}},
      {Focus, {hero, DOES(CoFocus(cast.spell)), LeavesBefore}},
      {Frenzy, {hero, DOES(CoFrenzy(cast.spell)), LeavesBefore}},
      {Shackle, {hero, DOES(CoShackle(cast.spell)), LeavesBefore}},
      {Poise, {hero, DOES(CoPoise(cast.spell)), LeavesBefore}},
      {Meditate, {hero, DOES(CoMeditate(cast.spell)), IsSentOffByTheEffect}},
      {Refresh, {hero, DOES(CoRefresh(cast.spell)), IsSentOffByTheEffect}},
      {Aim, {hero, DOES(CoAim(cast.spell)), IsTheEffectsBusiness}}};
  return book;
}

}  // namespace

// The pointer leads into the static map, so it stays valid while the program runs and the caller
// must not delete it.
const SpellPage* FindSpell(SpellName spell) {
  const auto page = Book().find(spell);
  return page == Book().end() ? nullptr : &page->second;
}
