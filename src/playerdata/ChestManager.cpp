#include "playerdata/ChestManager.h"

DESCRIBE(ChestManager, chestUnlockMenu)

bool ChestManager::TrySpawnRunChest(std::string& reason) {
  reason = "runs drop no chests yet";
  return false;
}
