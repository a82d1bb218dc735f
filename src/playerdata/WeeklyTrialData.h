#pragma once
#include "platform/base/Fields.h"

// Whether the player has paid for another try in this week's trial.
struct WeeklyTrialData : Record {
  RECORD(WeeklyTrialData)
  FIELD(bool, hasUsedWeeklyTrial) = false;
  FIELD(int, usedTrialOnDayOfWeek) = 0;  // 0 is Sunday
};
