#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// One day of the daily game: the same for every player.
struct DailyGameData : Record {
  FIELDS(DailyGameData)
  FIELD(GameMode::Mode, Mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, HeroName) = HeroData::HeroName::Froggo;
  FIELD(int, Difficulty) = 0;  // 1 to 5; 0 in the classic modes
};
