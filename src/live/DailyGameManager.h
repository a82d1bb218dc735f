#pragma once
#include <functional>

#include "live/DailyHighscoreData.h"
#include "platform/base/DateTime.h"
#include "platform/objects/Component.h"

// The game that is the same for everybody on a day, and its ranking on the maker's server. For now there is
// no server: nothing is accepted, and there is no ranking.
class DailyGameManager : public Manager<DailyGameManager> {
 public:
  virtual Co CoCompleteDailyGame(DateTime dateToPlay, bool isWin, int64_t score,
                                 Held<HeroEquipmentData> heroEquipmentData,
                                 std::function<void(bool)> callback);  // whether it was accepted
  virtual Co CoGetDailyHighscoreDataWithDate(DateTime date,
                                             std::function<void(Held<DailyHighscoreData>)> callback);
  Co CoCheckForWeeklyCompleted();
  FIELDS(DailyGameManager)
};
