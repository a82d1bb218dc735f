#pragma once
#include "platform/base/DateTime.h"

// The weeks of the weekly trial. Rewards follow with the trial.
struct WeeklyRewardData {
  // Weeks begin on Monday; the first one has at least four days in the year, the days before it belong to the
  // last week of the year before. The last days of December never count as the next year's first week.
  static int GetWeekNumber(const DateTime& date);
};
