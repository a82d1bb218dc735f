#pragma once
#include "app/Menu.h"
#include "playerdata/ChestManager.h"

// Opens one chest and gives the player what is in it. `ChestManager` shows it and waits until it is done. For
// now it opens by itself, and nothing is seen of it.
class ChestUnlockMenuController : public Menu {
 public:
  bool shouldForceVariant = false, chestIsBoosted = false, shouldRewardAtLeast250Gold = false;
  void Display(Held<CardData> chestCardData, ChestManager::ChestSource chestSource, bool isShopAnimation);
  FIELDS(ChestUnlockMenuController)

 private:
  ChestManager::RewardType ChooseReward(ChestManager::RewardType drawn) const;
  void Grant(const ChestManager::ChestOpenResult& loot, bool isOfRun);
};
