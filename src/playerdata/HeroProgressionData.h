#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// A run that counts towards a hero's own sword or shield: won in this mode, at exactly this difficulty and
// depth.
struct HeroProgressionCardUnlockRequirementData : Record {
  FIELDS(HeroProgressionCardUnlockRequirementData)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(int, difficutly) = 0;
  FIELD(int, delveDepth) = 0;  // 0 in the other modes

  HeroProgressionCardUnlockRequirementData() = default;
  HeroProgressionCardUnlockRequirementData(GameMode::Mode mode, int difficutly, int delveDepth)
      : mode(mode), difficutly(difficutly), delveDepth(delveDepth) {}
};

// What the player has earned with one hero. A new record has slot 0 open and the requirements of the game's
// table; an older one keeps those it was made with.
struct HeroProgressionData : Record {
  FIELDS(HeroProgressionData)
  using Requirements = List<Held<HeroProgressionCardUnlockRequirementData>>;

  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(List<int>, unlockedSlotIndexes){0};  // of the item bar, in the order they were opened
  FIELD(bool, customSwordCardUnlocked) = false;
  FIELD(bool, customSwordCardActive) = false;
  FIELD(bool, customShieldCardUnlocked) = false;
  FIELD(bool, customShieldCardActive) = false;
  FIELD(bool, customHeroSkinUnlocked) = false;
  FIELD(bool, customHeroSkinActive) = false;
  FIELD(int, currentGoldProgress) = 0;                         // brought home from won runs
  FIELD(List<int>, goldProgressValues){0, 50, 100, 250, 500};  // what opens the slot at the same place
  FIELD(Requirements, swordCardUnlockRequirementData);
  FIELD(Requirements, shieldCardUnlockRequirementData);
  FIELD(Requirements, customCardUnlockProgressData);  // those that were met

  HeroProgressionData();
  int GetUnlockProgress() const;  // open slots and met requirements
};
