#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

struct HighscoreData;

// The player's account with the phone's game service: scores and achievements. For now it tells nobody.
class GameServiceManager : public Manager<GameServiceManager> {
 public:
  void SubmitScore(int64_t score, Held<HighscoreData> highscoreData, const std::string& leaderboardId,
                   bool isSyncData);
  void ReportAchievementsCompleted();
  void AutoLogin();  // unless the player has switched that off
  FIELDS(GameServiceManager)
};
