#include "playerdata/ChestManager.h"

#include "playerdata/PersistentDataManager.h"

DESCRIBE(ChestManager, chestUnlockMenu)

bool ChestManager::TrySpawnRunChest(std::string& reason) {
  reason = "runs drop no chests yet";
  return false;
}

Held<ChestManager::ChestManagerState> ChestManager::CaptureState() {
  return PersistentDataManager::Instance->generalSaveData->chestManagerState;
}
