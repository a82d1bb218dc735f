#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// How many runs were started in one mode and variant.
struct GameModeTrackingData : Record {
  FIELDS(GameModeTrackingData)
  FIELD(Held<GameMode>, gameMode);
  FIELD(int, gamesPlayedAmount) = 0;
};

// The same for one hero.
struct HeroGameTrackingData : Record {
  FIELDS(HeroGameTrackingData)
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(Held<GameMode>, gameMode);
  FIELD(int, gamesPlayedAmount) = 0;
};
