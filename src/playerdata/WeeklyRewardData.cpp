#include "playerdata/WeeklyRewardData.h"

#include "board/SeededRandom.h"

int WeeklyRewardData::GetWeekNumber(const DateTime& date) {
  const int weekday = DateTime::Of(date.Year(), 1, 1).DayOfWeek();
  int firstMonday = (1 - weekday + 14) % 7;  // counted in days from the first of January
  if (firstMonday >= 4) firstMonday -= 7;    // the week before it has four days, too
  const int days = date.DayOfYear() - 1 - firstMonday;
  return days >= 0 ? days / 7 + 1 : GetWeekNumber(DateTime::Of(date.Year() - 1, 12, 31));
}

int WeeklyRewardData::GetCurrencyAmount(const DateTime& date) {
  return possibleRewardAmounts[SeededRandom(GetWeekNumber(date))
                                   .Next(0, int(std::size(possibleRewardAmounts)))];
}
