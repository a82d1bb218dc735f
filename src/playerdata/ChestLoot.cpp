/*
 * Weighs, draws and pays out what a chest holds, and turns the weights into the percentages of the
 * tooltip. Weigh is the common root: OpenChest goes from it through BuildCandidates and
 * WeightedPick to an amount, GetChestTooltipOdds scales its result to 100. Phase, source, the
 * day's spending and the pressure of nearly free packs bend the weights. The day's budget has to
 * be brought up to date before they are read, which both ways do first. Gold and treasure reach
 * the player through the hooks AddGold and AddTreasure.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "platform/base/Geometry.h"
#include "platform/text/Localization.h"
#include "playerdata/ChestManager.h"
#include "playerdata/Player.h"

// What is in a chest. The odds that the player is told come from the same weights as the draw.

using Odds = ChestManager::ChestTooltipOdds;

namespace {

// Weights, budgets and pressures up to this count as zero, which also keeps them from being
// divided by.
constexpr float nothing = 0.0001f;
constexpr float shareForSkins = 0.45f;  // of the collection: before that no chest gives card art

// The loops over the odds run through this table. The labels in BuildChestTooltipText follow its
// order, and in RoundOddsToSum100 the earlier entry wins a tie.
constexpr float Odds::*allOdds[] = {&Odds::gold,          &Odds::treasure,       &Odds::variant,
                                    &Odds::skin,          &Odds::goldAndVariant, &Odds::goldAndSkin,
                                    &Odds::variantAndSkin};

}  // namespace

// Adds up what the table lists; a field left out of it would be missing from the percentages.
float Odds::Total() const {
  float total = 0;
  for (const auto value : allOdds) total += this->*value;
  return total;
}

float ChestManager::SourceMultipliers::Get(ChestSource source) const {
  const float values[] = {RunRandom, DailyQuest, Challenge, Weekly, Purchase};
  // Checks only the number of values. Their order has to follow ChestSource by hand, as the source
  // is the index.
  static_assert(std::size(values) == countOf<ChestSource>);
  // A number that is no named source would read beyond the array; it gets the neutral factor 1.
  return IsNamed(source) ? values[int(source)] : 1;
}

ChestManager::LootFlavor ChestManager::SourceLootFlavorMultipliers::Get(ChestSource source) const {
  const LootFlavor values[] = {RunRandom, DailyQuest, Challenge, Weekly, Purchase};
  static_assert(std::size(values) == countOf<ChestSource>);
  // An unnamed source is treated like a run's chest.
  return IsNamed(source) ? values[int(source)] : RunRandom;
}

ChestManager::PhaseLootWeights ChestManager::GetWeightsForPhase(LootPhase phase) const {
  if (phase == LootPhase::Phase3_LongTail) return phase3;
  // Whatever is neither phase 3 nor phase 2 gets the weights of the first.
  return phase == LootPhase::Phase2_CoreLoop ? phase2 : phase1;
}

bool ChestManager::IsOverBudget() const {
  // Without a budget the first test fails: nothing is divided and the day is never over budget.
  // Spending exactly the budget already counts as over.
  return dailyChestValueBudget > nothing && dailyValueSpent / dailyChestValueBudget >= 1;
}

// How close the player is to the free bonuses of his packs.
float ChestManager::ComputeFreebiePressure01() const {
  const int total = GetTotalSetCount();
  const auto share = [&](int packs) {
    // At least 1 below the line, for when there are no sets at all. With 20 sets, 2 packs near
    // their bonus are a share of 0.1, which is then multiplied by its weight.
    return Clamp01(float(std::max(packs, 0)) / float(std::max(total, 1)));
  };
  return Clamp01(share(GetCardSetsNearFreeCount() + GetItemSetsNearFreeCount()) * nearFreeWeight +
                 share(GetCardSetsPendingFreeCount() + GetItemSetsPendingFreeCount()) * pendingFreeWeight);
}

// ---------------------------------------------------------------- the weights

Odds ChestManager::Weigh(const PhaseLootWeights& w, const LootFlavor& flavor, bool overBudget,
                         float freebiePressure01) const {
  const bool hasVariant = HasAnyUnownedVariant();
  // Card art needs both: something left to unlock and 45% of the collection, the exact share
  // included.
  const bool hasSkin = HasAnyUnownedSkin() && Player().GetCollectionUnlockedPercentage() >= shareForSkins;
  // A negative multiplier counts as 0, and so does a reward that isn't there to be had.
  const auto weight = [](float multiplier, int base, bool isThere = true) {
    return isThere ? std::max(multiplier, 0.0f) * float(base) : 0;
  };
  // Filled by position, so the lines must keep the order of the fields in Odds.
  Odds odds{weight(flavor.gold, w.gold),
            weight(flavor.treasure, w.treasure),
            weight(flavor.variant, w.variant, hasVariant),
            weight(flavor.skin, w.skin, hasSkin),
            weight(flavor.combos, w.goldAndVariant, hasVariant),
            weight(flavor.combos, w.goldAndSkin, hasSkin),
            weight(flavor.combos, w.variantAndSkin, hasVariant && hasSkin)};
  if (overBudget) {
    odds.gold *= goldBoostFactor;
    for (const auto value : {&Odds::treasure, &Odds::variant, &Odds::skin, &Odds::variantAndSkin})
      odds.*value *= interestingDampenFactor;
    // Pairs with gold get both factors. If the boost were 1.5 and the damping 0.4, they would keep
    // 0.6 of their weight.
    for (const auto value : {&Odds::goldAndVariant, &Odds::goldAndSkin})
      odds.*value *= goldBoostFactor * interestingDampenFactor;
  }
  if (freebiePressure01 > nothing) {  // some of the gold that is taken away goes to what is more interesting
    // At least a tenth of the gold weight stays, however high the pressure.
    const float kept = Clamp(1 - maxGoldWeightReductionFromFreebiePressure * freebiePressure01, 0.1f, 1.0f);
    // Half of the loss is moved on, the rest is gone. If gold of 60 kept 0.5, it would lose 30 and
    // pass on 15: 7.5 each to variant and skin, or all 15 to treasure when neither can be had.
    const float moved = std::max(odds.gold - odds.gold * kept, 0.0f) * 0.5f;
    odds.gold *= kept;
    if (hasVariant) odds.variant += moved / 2;
    if (hasSkin)
      odds.skin += moved / 2;
    else
      odds.treasure += moved;
  }
  // The factors above come from settings and could be negative; a negative weight would spoil the
  // sums.
  for (const auto value : allOdds) odds.*value = std::max(odds.*value, 0.0f);
  return odds;
}

ChestManager::Candidates ChestManager::BuildCandidates(const PhaseLootWeights& w, const LootFlavor& flavor,
                                                       bool overBudget, float freebiePressure01) const {
  const Odds odds = Weigh(w, flavor, overBudget, freebiePressure01);
  const Candidates all{{RewardType::Gold, odds.gold},
                       {RewardType::Treasure, odds.treasure},
                       {RewardType::Variant, odds.variant},
                       {RewardType::Skin, odds.skin}};
  // Rewards without weight are left out, because a draw of exactly 0 would otherwise pick the
  // first of them.
  return all.Where([](const auto& candidate) { return candidate.second > 0; });
}

// ---------------------------------------------------------------- the draw

ChestManager::RewardType ChestManager::WeightedPick(const Candidates& candidates) {
  const auto weight = [](const auto& candidate) { return std::max(candidate.second, 0.0f); };
  const float all = candidates.Sum(weight);
  // Catches the empty list as well, so Last() below has an entry to give.
  if (all <= nothing) return RewardType::Gold;
  const float drawn = all * float(rng.NextDouble());
  float total = 0;
  // Walks along the weights until their sum reaches the drawn point. With gold 60, treasure 30 and
  // variant 10, a draw of 75 passes 60 and stops at 90: treasure.
  for (const auto& candidate : candidates)
    if (drawn <= (total += weight(candidate))) return candidate.first;
  // Rounding can leave the sum a hair below the drawn point; the last candidate takes that rest.
  return candidates.Last().first;
}

int ChestManager::RollGoldAmount(float freebiePressure01) {
  const int small = std::max(goldBandWeights.a, 0);
  int medium = std::max(goldBandWeights.b, 0), large = std::max(goldBandWeights.c, 0);
  if (freebiePressure01 > nothing && large > 0) {
    // Pressure turns large amounts into medium ones while the total stays the same. If 0.75 of a
    // large weight of 20 were kept, 15 would stay and 5 go to medium.
    const float kept = 1 - maxLargeGoldBandReductionFromFreebiePressure * freebiePressure01;
    const int stillLarge = std::max(0, RoundHalfEven(kept * float(large)));
    medium += large - stillLarge;
    large = stillLarge;
  }
  const int total = small + medium + large;
  // Without weights there is nothing to draw from, so a medium amount is rolled.
  if (total <= 0) return goldMedium.Roll(rng);
  const int drawn = rng.Next(0, total);
  // The bands lie one after the other. With weights 50, 35 and 15, a draw of 49 is small, 50 to 84
  // medium and 85 or more large.
  const IntRange& band = drawn < small ? goldSmall : drawn - small >= medium ? goldLarge : goldMedium;
  return band.Roll(rng);
}

int ChestManager::RollTreasureAmountWithMeter() {
  treasureMeterValue += treasureMeter.meterIncrementPerTreasureChest;
  // The chance grows with the meter up to a cap: a meter of 4 at 0.05 a point would give 0.2.
  const float chance =
      std::min(treasureMeter.maxChance, treasureMeterValue * treasureMeter.baseChancePerMeter);
  const IntRange amounts{treasureMeter.dropAmountMin, treasureMeter.dropAmountMax};
  // A miss still pays the smallest amount. The amount is rolled only on a hit, so the generator
  // moves on by one number or more.
  const int amount = chance > float(rng.NextDouble()) ? amounts.Roll(rng) : amounts.min;
  treasureMeterValue = 0;
  return std::max(amount, 1);
}

// 12 becomes 10 and 13 becomes 15. A whole number divided by 5 never ends in a half, so the rule
// for halves doesn't come into play.
int ChestManager::RoundToNearest5(int price) { return RoundHalfEven(float(price) / 5) * 5; }

ChestManager::ChestOpenResult ChestManager::OpenChest(ChestSource source) {
  // Has to come first: IsOverBudget below would otherwise judge by an earlier day's spending.
  ResetDailyBudgetIfNeeded();
  ChestOpenResult result;
  result.source = source;
  result.phase = DetermineLootPhase();
  const float pressure = ComputeFreebiePressure01();
  // A variant or skin is only named in the result; this method pays out gold and treasure alone.
  result.rewardType = WeightedPick(
      BuildCandidates(GetWeightsForPhase(result.phase), sourceFlavor.Get(source), IsOverBudget(), pressure));
  if (result.rewardType == RewardType::Gold) {
    result.gold = RoundToNearest5(RollGoldAmount(pressure));
    AddGold(result.gold);
  }
  if (result.rewardType == RewardType::Treasure) {
    result.treasure = RollTreasureAmountWithMeter();
    AddTreasure(result.treasure);
  }
  // Booked after the draw, so a chest never counts against itself. Even a source that costs
  // nothing adds 0.01.
  dailyValueSpent += std::max(sourceValueCost.Get(source), 0.01f);
  // Comes last, so that the spending and the treasure meter are saved as this chest leaves them.
  CaptureState();
  return result;
}

// ---------------------------------------------------------------- granting by name, for who wires hooks so

std::string ChestManager::FallbackToGold(ChestOpenResult& result, float, bool downgradeToGoldOnly) {
  // The gold is added to what the result already holds. The empty string that is returned tells
  // the caller that no art was granted.
  const int amount = goldSmall.Roll(rng);
  result.gold += amount;
  AddGold(amount);
  if (downgradeToGoldOnly &&
      (result.rewardType == RewardType::Variant || result.rewardType == RewardType::Skin))
    result.rewardType = RewardType::Gold;
  return "";
}

std::string ChestManager::GrantUniqueVariantOrFallbackToGold(ChestOpenResult& result, float freebiePressure01,
                                                             bool downgradeToGoldOnly) {
  const std::string id = GetRandomUnownedVariantId();
  // The hook is asked only with a real id. No id, or a grant that is refused, ends in gold.
  return !id.empty() && GrantVariantById(id) ? id
                                             : FallbackToGold(result, freebiePressure01, downgradeToGoldOnly);
}

std::string ChestManager::GrantUniqueSkinOrFallbackToGold(ChestOpenResult& result, float freebiePressure01,
                                                          bool downgradeToGoldOnly) {
  const std::string id = GetRandomUnownedSkinId();
  // As with variants: an empty id never reaches the hook.
  return !id.empty() && GrantSkinById(id) ? id
                                          : FallbackToGold(result, freebiePressure01, downgradeToGoldOnly);
}

// ---------------------------------------------------------------- what the player is told

Odds ChestManager::GetChestTooltipOdds(ChestSource source, TooltipOddsMode mode) {
  ResetDailyBudgetIfNeeded();
  // In the other mode budget and pressure are left out, which gives the usual odds of the phase
  // and source.
  const bool isNow = mode == TooltipOddsMode::EffectiveRightNow;
  Odds odds = Weigh(GetWeightsForPhase(DetermineLootPhase()), sourceFlavor.Get(source),
                    isNow && IsOverBudget(), isNow ? ComputeFreebiePressure01() : 0);
  const float total = odds.Total();
  // All gold, as WeightedPick decides when there is no weight.
  if (total <= nothing) return {100};
  // A weight of 30 in a total of 120 becomes 25.
  for (const auto value : allOdds) odds.*value = odds.*value * 100 / total;
  return odds;
}

// The values that lose most by being cut get the units that are missing.
void ChestManager::RoundOddsToSum100(Odds& odds, int decimals) {
  // The rounding is done in whole units of the last decimal: 100 units for 0 decimals, 1000 for
  // one.
  const float scale = std::pow(10.0f, float(decimals));
  float sum = 0;
  Odds units, rests;
  for (const auto value : allOdds) {
    const float scaled = std::max(odds.*value, 0.0f) * scale;
    units.*value = std::floor(scaled);
    rests.*value = scaled - units.*value;
    sum += units.*value;
  }
  // 33.3, 33.3 and 33.4 are cut to 33 each. One unit is missing and goes to the rest of 0.4, which
  // makes 34.
  for (int missing = RoundHalfEven(100 * scale - sum); missing >= 1; --missing) {
    auto most = allOdds[0];
    for (const auto value : allOdds)
      if (rests.*value > rests.*most) most = value;
    units.*most += 1;
    // Below every true rest, so the next unit goes to another value.
    rests.*most = -1;
  }
  for (const auto value : allOdds) odds.*value = units.*value / scale;
}

std::string ChestManager::TellOdds(std::string text, ChestTooltipOdds odds) {
  // `odds` is a copy, so the caller's values stay unrounded. They are whole afterwards, and int()
  // below cuts nothing off.
  RoundOddsToSum100(odds, 0);
  const std::pair<const char*, float> shares[] = {
      {"#gold", odds.gold}, {"#treasure", odds.treasure}, {"#variant", odds.variant}, {"#skin", odds.skin}};
  for (const auto& [mark, share] : shares) text = Replace(text, mark, std::to_string(int(share)) + "%");
  return text;
}

std::string ChestManager::BuildChestTooltipText(ChestSource source, TooltipOddsMode mode) {
  constexpr const char* labels[] = {"Gold",           "Treasure",    "Variant",       "Skin",
                                    "Gold + Variant", "Gold + Skin", "Variant + Skin"};
  const Odds odds = GetChestTooltipOdds(source, mode);
  std::string text = NameOf(source) + " Chest (" + NameOf(DetermineLootPhase()) + ")";
  for (size_t i = 0; i < std::size(allOdds); ++i) {
    const float value = odds.*allOdds[i];
    // Would be shown as 0.0.
    if (value < 0.05f) continue;
    char line[64];
    std::snprintf(line, sizeof line, "\n%s: %.1f", labels[i], double(value));
    text += line;
    // Makes "25.0" into "25". The line was just added, so only its own end can match.
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    text += "%";
  }
  return text;
}
