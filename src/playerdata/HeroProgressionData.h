#pragma once
#include "board/HeroData.h"

// What the player has earned with one hero.
struct HeroProgressionData : Record {
  RECORD(HeroProgressionData)
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(List<int>, unlockedSlotIndexes){0};  // of the item bar, in the order they were opened
  FIELD(bool, customSwordCardActive) = false;
  FIELD(bool, customShieldCardActive) = false;
  FIELD(bool, customHeroSkinActive) = false;
};
