#pragma once
#include "board/HeroData.h"

// What the player has earned with one hero.
struct HeroProgressionData : Record {
  HeroData::HeroName heroName = HeroData::HeroName::Froggo;
  List<int> unlockedSlotIndexes{0};  // of the item bar, in the order they were opened
  bool customSwordCardActive = false;
  bool customShieldCardActive = false;
  bool customHeroSkinActive = false;
  FIELDS(HeroProgressionData)
};
