#pragma once
#include "platform/base/DateTime.h"

// The weeks of the weekly trial, and the gold that one is worth.
struct WeeklyRewardData {
  static constexpr int possibleRewardAmounts[] = {250};

  // Weeks begin on Monday; the first one has at least four days in the year, the days before it belong to the
  // last week of the year before. The last days of December never count as the next year's first week.
  static int GetWeekNumber(const DateTime& date);
  static int GetCurrencyAmount(const DateTime& date);  // the same for everybody
};
