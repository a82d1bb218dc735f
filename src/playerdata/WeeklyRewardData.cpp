#include "playerdata/WeeklyRewardData.h"

#include "gamedata/SeededRandom.h"
#include "playerdata/Player.h"

int WeeklyRewardData::GetWeekNumber(const DateTime& date) {
  const int weekday = DateTime::Of(date.Year(), 1, 1).DayOfWeek();
  int firstMonday = (firstWeekday - weekday + 7) % 7;  // counted in days from the first of January
  if (firstMonday >= 4) firstMonday -= 7;              // the week before it has four days, too
  const int days = date.DayOfYear() - 1 - firstMonday;
  return days >= 0 ? days / 7 + 1 : GetWeekNumber(DateTime::Of(date.Year() - 1, 12, 31));
}

int WeeklyRewardData::GetCurrencyAmount(const DateTime& date) {
  return possibleRewardAmounts[SeededRandom(GetWeekNumber(date))
                                   .Next(0, int(std::size(possibleRewardAmounts)))];
}

List<DateTime> WeeklyRewardData::GetWeekDays(const DateTime& today) {
  const DateTime monday = today.AddDays(-((today.DayOfWeek() - firstWeekday + 7) % 7));
  List<DateTime> days;
  for (int i = 0; i < 7; ++i) days.Add(monday.AddDays(i));
  return days;
}

DateTime WeeklyRewardData::MondayOf(const DateTime& day) { return GetWeekDays(day).First().Date(); }

DateTime WeeklyRewardData::GetMondayOfWeek(int weekNumber, int year) {
  const DateTime inFirstWeek = DateTime::Of(year == -1 ? DateTime::Now().Year() : year, 1, 4);
  return GetWeekDays(inFirstWeek.AddDays(7 * (weekNumber - 1))).First();
}

// Older saves have only the number. After a flight west it may be tomorrow's. In early January a number may
// belong to the old year.
int WeeklyRewardData::YearOfWeek(int weekNumber, const DateTime& today) {
  const DateTime latest = today.AddDays(1);
  const int now = GetWeekNumber(latest);
  const int yearOfNow = latest.Month() == 1 && now >= 52 ? latest.Year() - 1 : latest.Year();
  return weekNumber > now ? yearOfNow - 1 : yearOfNow;
}

DateTime WeeklyRewardData::StoredMonday(const DateTime& today) {
  const GeneralSaveData& save = Records();
  const int week = save.currentWeekly, year = save.weeklyTrialData->year;
  return GetMondayOfWeek(week, year != 0 ? year : YearOfWeek(week, today));
}

void WeeklyRewardData::StoreWeekOf(const DateTime& day) {
  GeneralSaveData& save = Records();
  save.currentWeekly = GetWeekNumber(day);
  save.weeklyTrialData->year = YearOfWeek(save.currentWeekly, day);
}

// ---------------------------------------------------------------- which are paid

static List<DateTime>& PaidMondays() {
  const GeneralSaveData& save = Records();
  List<DateTime>& paid = save.weeklyTrialData->paidMondays;
  if (paid.IsEmpty() && save.hasClaimedWeeklyReward)  // all that older versions knew: the stored week is paid
    paid.Add(WeeklyRewardData::StoredMonday(DateTime::Now()));
  return paid;
}

bool WeeklyRewardData::IsPaid(const DateTime& day) { return PaidMondays().Contains(MondayOf(day)); }

bool WeeklyRewardData::Pay(const DateTime& day) {
  if (IsPaid(day)) return false;
  PaidMondays().Add(MondayOf(day));
  Records().hasClaimedWeeklyReward = true;
  return true;
}
