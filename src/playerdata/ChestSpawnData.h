#pragma once
#include "platform/base/Fields.h"

// The chest rules of the economy's simulation: what a chest may give and when one appears. The player's own
// record keeps one with its defaults.
struct ChestSpawnData : Record {
  FIELDS(ChestSpawnData)
  ENUM(ChestSpawnRewardType, gold, treasure, variant, skin, currencyandskin, currencyandvariant,
       skinandvariant)

  FIELD(List<int>, rewardTypeDropChance){50, 20, 12, 8, 5, 4, 1};  // in the order of the reward types
  FIELD(int, pityThreshold) = 10;
  FIELD(int, pityCounter) = 0;
  FIELD(int, chestSpawnAttempts) = 0;
  FIELD(int, chestPityCounter) = 0;
  FIELD(int, chestSpawnPityThreshold) = 4;
  FIELD(int, chestSpawnBaseChance) = 45;
  FIELD(int, chestSpawnBaseChanceIncreasePerAttempt) = 10;

  bool CheckForChestSpawn();
  ChestSpawnRewardType OpenChest();
  bool IsRewardTypeAvailable(ChestSpawnRewardType type) const;  // to the real player, also in the simulation
  ChestSpawnRewardType GiveReward(ChestSpawnRewardType rewardType);  // what it turns out to be
};
