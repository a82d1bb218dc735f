#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"

// What the player has had of the weekly trials: another try for a payment, and the chests of won weeks.
struct WeeklyTrialData : Record {
  FIELDS(WeeklyTrialData)
  FIELD(bool, hasUsedWeeklyTrial) = false;
  FIELD(int, usedTrialOnDayOfWeek) = 0;  // 0 is Sunday
  // Of the weeks that have given their chests: a flight west can bring one of them back.
  FIELD(List<DateTime>, paidMondays);
  FIELD(int, year) = 0;  // that the save's `currentWeekly` is counted in; older saves don't know it
};
