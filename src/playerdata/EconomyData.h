#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"

// Vevozo, the bag companion that keeps the player's gold between runs: levels, capacities, refill rule; and
// an older tiered price table.
struct EconomyData {
  ENUM(PouchLevel, Level1_F2P, Level2_Cheap, Level3_Expensive)
  ENUM(UnlockType, Card, Item, Hero)

  struct PouchState : Record {
    FIELDS(PouchState)
    FIELD(PouchLevel, Level) = PouchLevel::Level1_F2P;
    FIELD(int, currentFill) = 0;  // the gold it holds now
    FIELD(DateTime, NextRefillTimeUtc);
    FIELD(int, currentGameAmount) = 0;
    FIELD(int, boostAmount) = 0;  // extra capacity
    PouchState() = default;
    PouchState(PouchLevel level, int lastFill) : Level(level), currentFill(lastFill) {}
  };

  static constexpr int HeroPrice = 10000;
  static const List<int> CardThresholds, CardPrices, ItemThresholds, ItemPrices;  // spare

  static int GetPouchMax(PouchLevel level);
  static int GetPouchMax(const Held<PouchState>& state);
  static float GetPouchCooldownHours(PouchLevel level);
  static int GetPouchCurrentFill(const Held<PouchState>& state);  // spare
  static float GetPouchFillPercent(const Held<PouchState>& state);
  static double GetSecondsUntilRefill(const Held<PouchState>& state, const DateTime& nowUtc);  // spare
  static void UpdatePouchRefill(const Held<PouchState>& state, const DateTime& nowUtc);        // spare
  static int GetPrice(UnlockType type, int alreadyOwnedCount);                                 // spare
  static int GetTieredPrice(int owned, const List<int>& thresholds, const List<int>& prices);
};
