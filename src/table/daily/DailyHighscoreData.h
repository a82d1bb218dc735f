#pragma once
#include <string>

#include "gamedata/HeroEquipmentData.h"

// One player's daily game, as the server tells it: nothing in it can be trusted.
struct DailyHighscore : Record {
  FIELDS(DailyHighscore)
  FIELD(std::string, userid);
  FIELD(std::string, username);
  FIELD(bool, hasCompletedGame) = false;
  FIELD(bool, isWin) = false;
  FIELD(int64_t, score) = 0;
  FIELD(Held<HeroEquipmentData>, heroEquipmentData);
};

bool IsPlayer(const Held<DailyHighscore>& row);  // who has no id has played no game

// The ranking of a day, the best first.
struct DailyHighscoreData : Record {
  FIELDS(DailyHighscoreData)
  FIELD(List<Held<DailyHighscore>>, dailyHighscoreData);
};
