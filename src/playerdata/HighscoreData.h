#pragma once
#include "board/HeroData.h"
#include "run/GameMode.h"

// A won run in the player's list of scores.
struct HighscoreData : Record {
  Held<GameMode> gameMode;
  int64_t score = 0;  // its gold; in `ascension` the level that was won
  HeroData::HeroName heroName = HeroData::HeroName::Froggo;
  int difficulty = 0;
  FIELDS(HighscoreData)
};
