/*
 * Static rules for a pouch of gold and for tiered prices. Level and boost in the caller's
 * `PouchState` give its capacity, the level alone its cooldown. A refill writes into that same
 * record, then raises an event. Prices depend only on the kind of unlock and the number already
 * owned.
 */
#include "playerdata/EconomyData.h"

#include "platform/base/Log.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(EconomyData::PouchState)

const List<int> EconomyData::CardThresholds{12, 25, 15, 20, 35, 40, 50};
const List<int> EconomyData::CardPrices{70, 450, 700, 1100, 2300, 3000, 5200};
const List<int> EconomyData::ItemThresholds{10, 12, 15, 25, 35, 45, 50};
const List<int> EconomyData::ItemPrices{130, 180, 210, 370, 1050, 2500, 3400};

int EconomyData::GetPouchMax(PouchLevel level) {
  switch (level) {
    case PouchLevel::Level2_Cheap:
      return 500;
    case PouchLevel::Level3_Expensive:
      return 1500;
    default:
      return 250;
  }
}

int EconomyData::GetPouchMax(const Held<PouchState>& state) {
  return GetPouchMax(state->Level) + state->boostAmount;
}

float EconomyData::GetPouchCooldownHours(PouchLevel level) {
  switch (level) {
    case PouchLevel::Level2_Cheap:
      return 8;
    case PouchLevel::Level3_Expensive:
      return 6;
    default:
      return 12;
  }
}

int EconomyData::GetPouchCurrentFill(const Held<PouchState>& state) { return state->currentFill; }

float EconomyData::GetPouchFillPercent(const Held<PouchState>& state) {
  const int capacity = GetPouchMax(state);
  // A capacity of zero or less must not reach the division. Level 1 with a boost of 50 and 150
  // gold gives 150 / 300 = 0.5.
  return capacity <= 0 ? 0 : Clamp01(float(state->currentFill) / float(capacity));
}

double EconomyData::GetSecondsUntilRefill(const Held<PouchState>& state, const DateTime& nowUtc) {
  return nowUtc >= state->NextRefillTimeUtc ? 0 : double(state->NextRefillTimeUtc.seconds - nowUtc.seconds);
}

void EconomyData::UpdatePouchRefill(const Held<PouchState>& state, const DateTime& nowUtc) {
  if (nowUtc < state->NextRefillTimeUtc) return;
  state->currentFill = 0;
  state->boostAmount = 0;
  // Counted from now, not from the time missed, so a long absence brings one reset. Level 2 adds 8
  // * 3600 = 28800 seconds.
  state->NextRefillTimeUtc = nowUtc.AddSeconds(int64_t(GetPouchCooldownHours(state->Level)) * 3600);
  Log("Vevozo Cooldown Reset");
  RecordEvents::OnVevozoReset.Raise();
}

int EconomyData::GetPrice(UnlockType type, int alreadyOwnedCount) {
  switch (type) {
    case UnlockType::Card:
      return GetTieredPrice(alreadyOwnedCount, CardThresholds, CardPrices);
    case UnlockType::Item:
      return GetTieredPrice(alreadyOwnedCount, ItemThresholds, ItemPrices);
    case UnlockType::Hero:
      return alreadyOwnedCount > 0 ? HeroPrice : 0;
  }
  return 0;
}

// The first threshold above `owned` sets the price: 10 items owned cost 180, since 10 isn't above
// 10. From 50 items on the last price, 3400, stays. `prices` must not be empty.
int EconomyData::GetTieredPrice(int owned, const List<int>& thresholds, const List<int>& prices) {
  for (int i = 0; i < thresholds.Count() && i < prices.Count(); ++i)
    if (thresholds[i] > owned) return prices[i];
  return prices.Last();
}
