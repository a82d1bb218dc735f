#pragma once
#include <string>

#include "platform/base/Fields.h"

// A score that still has to reach a leaderboard.
struct HighscoreSynchData : Record {
  FIELDS(HighscoreSynchData)
  FIELD(std::string, leaderBoardType);
  FIELD(std::string, score);
  FIELD(std::string, highscoreData);  // its `HighscoreData` as JSON
};
