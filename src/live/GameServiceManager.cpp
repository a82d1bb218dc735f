#include "live/GameServiceManager.h"

#include "playerdata/HighscoreData.h"

DESCRIBE(GameServiceManager)

void GameServiceManager::SubmitScore(int64_t, Held<HighscoreData>, const std::string&, bool) {}
void GameServiceManager::ReportAchievementsCompleted() {}
void GameServiceManager::AutoLogin() {}
