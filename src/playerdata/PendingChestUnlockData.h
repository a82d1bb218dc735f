/*
 * Keeps what ChestManager needs to show a won chest later, whatever scene the player is in by
 * then.
 */
#pragma once
#include "gamedata/CardData.h"
#include "playerdata/ChestManager.h"

// A chest that was won and not opened yet.
struct PendingChestUnlockData : Record {
  FIELDS(PendingChestUnlockData)
  FIELD(Held<CardData>, chestCardData);
  FIELD(ChestManager::ChestSource, chestSource) = ChestManager::ChestSource::RunRandom;
  // Outside the GameScene, CoShowChest treats a chest as if this were set.
  FIELD(bool, isShopAnimation) = false;  // not from a regular run
  FIELD(bool, shouldBeVariant) = false;
  // BoostShownChest sets this after CoShowChest has read it, so it counts when the chest is shown
  // again.
  FIELD(bool, shouldBeBoosted) = false;
  FIELD(bool, shouldRewardAtLeast250Gold) = false;
  FIELD(bool, awaitingNotification) = false;  // not shown before its banner

  // Leaves the card empty; CoChestUnlockCheck removes such a chest instead of showing it.
  PendingChestUnlockData() = default;
  PendingChestUnlockData(Held<CardData> chestCardData, ChestManager::ChestSource chestSource,
                         bool isShopAnimation, bool shouldBeVariant, bool shouldBeBoosted,
                         bool shouldRewardAtLeast250Gold, bool awaitingNotification)
      : chestCardData(std::move(chestCardData)),
        chestSource(chestSource),
        isShopAnimation(isShopAnimation),
        shouldBeVariant(shouldBeVariant),
        shouldBeBoosted(shouldBeBoosted),
        shouldRewardAtLeast250Gold(shouldRewardAtLeast250Gold),
        awaitingNotification(awaitingNotification) {}
};
