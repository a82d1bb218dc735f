#pragma once
#include <string>

#include "board/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Chests: whether a run drops one, and those waiting to be opened. For now runs drop none.
class ChestManager : public Manager<ChestManager> {
 public:
  ENUM(ChestSource, RunRandom, DailyQuest, Challenge, Weekly, Purchase)
  Ref<SceneObject> chestUnlockMenu;  // the one that is open
  bool TrySpawnRunChest(std::string& reason);
  FIELDS(ChestManager)
};

// A chest that was won and not opened yet.
struct PendingChestUnlockData : Record {
  RECORD(PendingChestUnlockData)
  FIELD(Held<CardData>, chestCardData);
  FIELD(ChestManager::ChestSource, chestSource) = ChestManager::ChestSource::RunRandom;
  FIELD(bool, isShopAnimation) = false;
  FIELD(bool, shouldBeVariant) = false;
  FIELD(bool, shouldBeBoosted) = false;
  FIELD(bool, shouldRewardAtLeast250Gold) = false;
  FIELD(bool, awaitingNotification) = false;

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
