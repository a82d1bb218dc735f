#pragma once
#include "playerdata/PersistentDataManager.h"

// The short way to what the player keeps: `Player().unlocks->UnlockHero(...)`.
inline PersistentDataManager& Player() { return *PersistentDataManager::Instance; }
