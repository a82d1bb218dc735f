/*
 * Answers questions about calendar days by cutting the time off, and reads and writes their dates.
 */
#include "gamedata/DailyDate.h"

bool IsToday(const DateTime& day) { return day.Date() == DateTime::Now().Date(); }

// Midnight gives 86399, and 23:59:59 gives 0.
int64_t TimeUntilEndOfDay(const DateTime& date) { return date.Date().AddDays(1).seconds - 1 - date.seconds; }

// Treats the seconds left as a date of its own and cuts off the 11 characters of day and space.
std::string TimeLeftToday() { return DateTime{TimeUntilEndOfDay(DateTime::Now())}.Text().substr(11); }

std::string WriteDailyDate(const DateTime& day) { return day.DateText(); }

bool ReadDailyDate(const std::string& text, DateTime& day) { return DateTime::Parse(text, day); }

bool IsSameDailyDate(const std::string& a, const std::string& b) {
  DateTime first, second;
  return ReadDailyDate(a, first) && ReadDailyDate(b, second) && first.Date() == second.Date();
}
