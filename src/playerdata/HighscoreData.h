#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// A won run in the player's list of scores.
struct HighscoreData : Record {
  FIELDS(HighscoreData)
  FIELD(Held<GameMode>, gameMode);
  FIELD(int64_t, score) = 0;  // its gold; in `ascension` the level that was won
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(int, difficulty) = 0;
};
