#include "live/DailyGameManager.h"

DESCRIBE(DailyGameManager)
DESCRIBE_RECORD(DailyHighscore)
DESCRIBE_RECORD(DailyHighscoreData)

Co DailyGameManager::CoCompleteDailyGame(DateTime, bool, int64_t, Held<HeroEquipmentData>,
                                         std::function<void(bool)> callback) {
  callback(false);
  co_return;
}

Co DailyGameManager::CoGetDailyHighscoreDataWithDate(DateTime,
                                                     std::function<void(Held<DailyHighscoreData>)> callback) {
  callback({});
  co_return;
}

Co DailyGameManager::CoCheckForWeeklyCompleted() { co_return; }
