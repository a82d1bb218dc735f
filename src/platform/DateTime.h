#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// A date with a time of day, without a zone: whoever makes one says whether it is local or UTC. As text it
// is always "2026-12-22T09:30:00", never in the device's own form.
struct DateTime {
  int64_t seconds = 0;  // since the first of January of the year 1

  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  static DateTime Now();  // the device's local time
  static DateTime UtcNow();
  static DateTime FromUnix(int64_t seconds);
  static bool Parse(std::string_view text, DateTime& date);      // "2026-12-22" or with the time behind
  static bool ParseHttp(std::string_view text, DateTime& date);  // "Tue, 22 Dec 2026 09:30:00 GMT"
  static void SetTestTime(const DateTime& utc);  // from then on it moves with the game's clock
  static void EndTestTime();

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int DayOfWeek() const;                                         // 0 is Sunday
  int DayOfYear() const;                                         // from 1
  DateTime Date() const { return {seconds - seconds % 86400}; }  // at midnight
  DateTime AddSeconds(int64_t amount) const { return {seconds + amount}; }
  DateTime AddDays(int amount) const { return {seconds + amount * int64_t(86400)}; }
  DateTime AddMonths(int amount) const;  // the last day of a shorter month
  int64_t ToUnix() const;
  std::string Text() const;      // "2026-12-22T09:30:00"
  std::string DateText() const;  // "2026-12-22"
  friend auto operator<=>(const DateTime&, const DateTime&) = default;
};
