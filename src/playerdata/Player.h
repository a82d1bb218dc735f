#pragma once
#include "playerdata/PersistentDataManager.h"

// The short ways to what the player keeps: `Player().unlocks->UnlockHero(...)`, `Records().treasure`.
inline PersistentDataManager& Player() { return *PersistentDataManager::Instance; }
inline GeneralSaveData& Records() { return *Player().generalSaveData; }
