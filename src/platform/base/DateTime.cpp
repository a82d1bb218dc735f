/*
 * Keeps a date as whole seconds since the year 1 and derives year, month and day from that number
 * through std::chrono's calendar. Parse and ParseHttp run a Scanner over the text and let Make
 * check the numbers, so they write the date only when the whole text fits. ParseUtc goes over the
 * zone once more, which Parse merely checks for its form. While a test time is set, UtcNow and
 * both zone conversions leave the device's clock and zone aside.
 */
#include "platform/base/DateTime.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "platform/base/Clock.h"

namespace {

constexpr int64_t daySeconds = 86400;
// Days from 0001-01-01 to this date; it ties std::chrono's count from 1970 to the one used here.
constexpr int64_t unixDay = 719162;  // 1970-01-01
constexpr int64_t unixStart = unixDay * daySeconds;
// Three letters each, so a name's position divided by 3 is its month, counted from 0.
constexpr std::string_view monthNames = "JanFebMarAprMayJunJulAugSepOctNovDec";

struct TestTime {
  bool isOn = false;
  DateTime utc;  // when the game's clock showed `start`
  Clock::Micros start = 0;
  int hoursEast = 0;
} testTime;

// The division drops the time of day and leaves whole days.
std::chrono::year_month_day Calendar(const DateTime& date) {
  return std::chrono::sys_days(std::chrono::days(date.seconds / daySeconds - unixDay));
}

// Reads a text from left to right; one failed step makes all later ones fail.
struct Scanner {
  std::string_view rest;
  bool isFine = true;

  // Takes exactly this many digits. A failure gives 0, which looks like any number, so the results
  // count only once the scan is known to be fine.
  int Number(size_t digits) {
    int number = 0;
    for (size_t i = 0; i < digits; ++i) {
      isFine = isFine && i < rest.size() && rest[i] >= '0' && rest[i] <= '9';
      if (!isFine) return 0;
      number = 10 * number + (rest[i] - '0');
    }
    rest.remove_prefix(digits);
    return number;
  }
  void Expect(std::string_view text) {
    isFine = isFine && rest.substr(0, text.size()) == text;
    if (isFine) rest.remove_prefix(text.size());
  }
  // For optional parts: a missing character gives false but does not fail the scan.
  bool Take(std::string_view anyOf) {
    if (!isFine || rest.empty() || anyOf.find(rest[0]) == std::string_view::npos) return false;
    rest.remove_prefix(1);
    return true;
  }
  bool IsAtEnd() const { return isFine && rest.empty(); }
};

bool Make(int year, int month, int day, int hour, int minute, int second, DateTime& date) {
  const std::chrono::year_month_day calendar{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                             std::chrono::day(unsigned(day))};
  // ok() knows the lengths of months and the leap years, so 2026-02-29 is refused. Scanned numbers
  // are never negative, so upper bounds are enough for the time.
  if (year < 1 || !calendar.ok() || hour > 23 || minute > 59 || second > 59) return false;
  date = DateTime::Of(year, month, day, hour, minute, second);
  return true;
}

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  const std::chrono::sys_days date = std::chrono::year(year) / month / day;
  return {unixStart + date.time_since_epoch().count() * daySeconds + hour * 3600 + minute * 60 + second};
}

DateTime DateTime::UtcNow() {
  // Only whole seconds count: 2.9 s on the game's clock since SetTestTime add 2.
  if (testTime.isOn) return testTime.utc.AddSeconds((Clock::Now() - testTime.start) / 1000000);
  return FromUnix(std::time(nullptr));
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::ToLocal() const {
  if (testTime.isOn) return AddSeconds(testTime.hoursEast * 3600);
  const std::time_t time = ToUnix();
  std::tm local{};
  if (!localtime_r(&time, &local)) return *this;
  // Seconds east of UTC at that very moment, so summer time is included.
  return AddSeconds(local.tm_gmtoff);
}

DateTime DateTime::ToUtc() const {
  if (testTime.isOn) return AddSeconds(-testTime.hoursEast * 3600);
  std::tm local{};
  local.tm_year = Year() - 1900;
  local.tm_mon = Month() - 1;
  local.tm_mday = Day();
  local.tm_hour = Hour();
  local.tm_min = Minute();
  local.tm_sec = Second();
  // Leaves it to mktime to find out whether summer time holds at that date.
  local.tm_isdst = -1;
  return FromUnix(std::mktime(&local));
}

DateTime DateTime::FromUnix(int64_t seconds) { return {seconds + unixStart}; }
int64_t DateTime::ToUnix() const { return seconds - unixStart; }

void DateTime::SetTestTime(const DateTime& utc, int hoursEast) {
  testTime = {true, utc, Clock::Now(), hoursEast};
}
void DateTime::EndTestTime() { testTime.isOn = false; }

bool DateTime::Parse(std::string_view text, DateTime& date) {
  Scanner scan{text};
  const int year = scan.Number(4);
  scan.Expect("-");
  const int month = scan.Number(2);
  scan.Expect("-");
  const int day = scan.Number(2);
  if (scan.IsAtEnd()) return Make(year, month, day, 0, 0, 0, date);

  if (!scan.Take("T ")) return false;
  const int hour = scan.Number(2);
  scan.Expect(":");
  const int minute = scan.Number(2);
  scan.Expect(":");
  const int second = scan.Number(2);
  // A point needs at least one digit behind it; the loop then takes all further ones.
  if (scan.Take("."))
    for (scan.Number(1); scan.Take("0123456789");) {
    }
  if (!scan.Take("Z") && scan.Take("+-")) {
    scan.Number(2);
    scan.Expect(":");
    scan.Number(2);
  }
  return scan.IsAtEnd() && Make(year, month, day, hour, minute, second, date);
}

bool DateTime::ParseUtc(std::string_view text, DateTime& utc) {
  if (!Parse(text, utc)) return false;
  const size_t zone = text.find_last_of("+-");
  // In 2026-12-22T09:30:00 the last dash stands before the first colon, so it begins no zone. A
  // date alone has no colon, and npos is greater than any position.
  if (zone == std::string_view::npos || text.find(':') > zone) return true;  // a date's own dash
  Scanner scan{text.substr(zone + 1)};
  const int hours = scan.Number(2);
  scan.Expect(":");
  const int seconds = hours * 3600 + scan.Number(2) * 60;
  // The sign is reversed: 09:30 at +02:00 is 07:30 in UTC.
  utc = utc.AddSeconds(text[zone] == '+' ? -seconds : seconds);
  return scan.IsAtEnd();
}

bool DateTime::ParseHttp(std::string_view text, DateTime& date) {
  // substr throws when it starts beyond the end, hence the min for shorter texts.
  Scanner scan{text.substr(std::min<size_t>(text.size(), 3))};  // the day's name tells nothing new
  scan.Expect(", ");
  const int day = scan.Number(2);
  scan.Expect(" ");
  const size_t month = monthNames.find(scan.rest.substr(0, 3));
  // The remainder rules out matches across two names, such as anF at 1. Dec is found at 33, and 33
  // / 3 + 1 below makes 12 of it.
  scan.isFine = scan.isFine && scan.rest.size() > 3 && month != std::string_view::npos && month % 3 == 0;
  if (!scan.isFine) return false;
  scan.rest.remove_prefix(3);
  scan.Expect(" ");
  const int year = scan.Number(4);
  scan.Expect(" ");
  const int hour = scan.Number(2);
  scan.Expect(":");
  const int minute = scan.Number(2);
  scan.Expect(":");
  const int second = scan.Number(2);
  scan.Expect(" GMT");
  return scan.IsAtEnd() && Make(year, int(month) / 3 + 1, day, hour, minute, second, date);
}

int DateTime::Year() const { return int(Calendar(*this).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(*this).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(*this).day())); }
int DateTime::Hour() const { return int(seconds % daySeconds / 3600); }
int DateTime::Minute() const { return int(seconds % 3600 / 60); }
int DateTime::Second() const { return int(seconds % 60); }
int DateTime::DayOfWeek() const {
  // Day 0 has to give 1. For 1970-01-01, day 719162, it is 719163 % 7 = 4, a Thursday.
  return int((seconds / daySeconds + 1) % 7);
}  // the year 1 began on a Monday
int DateTime::DayOfYear() const { return int((seconds - Of(Year(), 1, 1).seconds) / daySeconds) + 1; }

std::string DateTime::DateText() const {
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d", Year(), Month(), Day());
  return text;
}

std::string DateTime::Text() const {
  char text[32];
  std::snprintf(text, sizeof text, "T%02d:%02d:%02d", Hour(), Minute(), Second());
  return DateText() + text;
}
