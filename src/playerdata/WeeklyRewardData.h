#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/List.h"

// The weeks of the weekly trial, from Monday to Sunday: which of them have given their chests, and the gold
// that one is worth.
struct WeeklyRewardData {
  static constexpr int firstWeekday = 1;  // Monday; 0 is Sunday
  static constexpr int possibleRewardAmounts[] = {250};

  // Weeks begin on Monday; the first one has at least four days in the year, the days before it belong to the
  // last week of the year before. The last days of December never count as the next year's first week.
  static int GetWeekNumber(const DateTime& date);
  static int GetCurrencyAmount(const DateTime& date);  // the same for everybody

  static List<DateTime> GetWeekDays(const DateTime& today);
  static DateTime MondayOf(const DateTime& day);
  static DateTime GetMondayOfWeek(int weekNumber, int year);
  static int YearOfWeek(int weekNumber, const DateTime& today);  // of one that is over, or goes on
  static DateTime StoredMonday(const DateTime& today);           // of the save's `currentWeekly`
  static void StoreWeekOf(const DateTime& day);

  static bool IsPaid(const DateTime& day);  // the week of that day has given its chests
  static bool Pay(const DateTime& day);     // false when it had; the chests must follow, in the same save
};
