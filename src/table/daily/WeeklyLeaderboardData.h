#pragma once
#include <string>

#include "platform/base/DateTime.h"
#include "table/screens/GameStateIconsController.h"

// A player's week in the ranking: the sum of his days.
struct WeeklyLeaderboardData : Kept {
  std::string userId, playerName;
  int score = 0;
};

// How one of those days went.
struct WeeklyLeaderboardPlayerData : Kept {
  std::string userId;
  DateTime weekDayTime;
  GameStateIconsController::WeeklyGameState WeeklyGameState =
      GameStateIconsController::WeeklyGameState::notPlayed;
};
