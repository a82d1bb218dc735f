#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// How far the heroes have come in the modes with difficulties. Level 1 is always open and has no record.

// A level that a win has opened.
struct DifficultyModeUnlocks : Record {
  FIELDS(DifficultyModeUnlocks)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(int, difficulty) = 0;
};

// The highest level was won.
struct DifficultyModeMasteredData : Record {
  FIELDS(DifficultyModeMasteredData)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
};

// The level chosen or reached last.
struct ModeDifficultyData : Record {
  FIELDS(ModeDifficultyData)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(int, lastplayedDifficulty) = 0;
};
