#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Chests: whether a run drops one, what an opened one gives, and those waiting to be opened. For now runs
// drop none.
class ChestManager : public Manager<ChestManager> {
 public:
  ENUM(ChestSource, RunRandom, DailyQuest, Challenge, Weekly, Purchase)
  ENUM(LootPhase, Phase1_Onboarding, Phase2_CoreLoop, Phase3_LongTail)
  ENUM(RewardType, Gold, Treasure, Variant, Skin, GoldAndVariant, GoldAndSkin, VariantAndSkin)

  // What is saved of it.
  struct ChestManagerState : Record {
    RECORD(ChestManagerState)
    FIELD(int, runGamesSinceLastChest) = 0;
    FIELD(std::string, lastBudgetDateUtc);  // "2026-12-22"
    FIELD(float, dailyValueSpent) = 0;
    FIELD(float, treasureMeterValue) = 0;
  };

  Ref<SceneObject> chestUnlockMenu;  // the one that is open
  bool hasRestoredState = false;     // until then there is nothing to capture

  bool TrySpawnRunChest(std::string& reason);
  Held<ChestManagerState> CaptureState();  // into the player's record; saves
  FIELDS(ChestManager)
};
