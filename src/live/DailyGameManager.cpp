#include "live/DailyGameManager.h"

#include <algorithm>

#include "playerdata/DailyGameData.h"

DESCRIBE(DailyGameManager)

// Around New Year a week has days of another year: the last entry stands in for a day too many.
Held<DailyGameData> DailyGameManager::GameOf(const DateTime& date) const {
  if (dailyGameData.IsEmpty()) return nullptr;
  return dailyGameData[std::min(date.DayOfYear(), dailyGameData.Count()) - 1];
}

Co DailyGameManager::CoCheckForWeeklyCompleted() { co_return; }
