#pragma once
#include <string>

#include "gamedata/HeroEquipmentData.h"

// How a daily game ended, as long as the server hasn't taken it.
struct DailyResultData : Record {
  FIELDS(DailyResultData)
  FIELD(std::string, date);  // as `GameState` has it
  FIELD(bool, isWin) = false;
  FIELD(int, score) = 0;
  FIELD(Held<HeroEquipmentData>, heroEquipmentData) = New<HeroEquipmentData>();
};
