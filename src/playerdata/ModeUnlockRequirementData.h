#pragma once
#include "gamedata/GameMode.h"

// What the player must own before a mode opens.
struct ModeUnlockRequirementData : Record {
  FIELDS(ModeUnlockRequirementData)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(int, cardsNeeded) = 0;
  FIELD(int, itemsNeeded) = 0;
  FIELD(int, heroNeeded) = 0;
};
