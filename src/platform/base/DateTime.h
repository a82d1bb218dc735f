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
  // "2026-12-22" or with the time behind, as any ISO 8601 text has it: fractions are dropped, and a zone at
  // the end is ignored, the time stays as it is written.
  static bool Parse(std::string_view text, DateTime& date);
  // A moment on the whole world's clock: what the zone at the end says is taken into account. Without one the
  // text is UTC.
  static bool ParseUtc(std::string_view text, DateTime& utc);
  static bool ParseHttp(std::string_view text, DateTime& date);  // "Tue, 22 Dec 2026 09:30:00 GMT"
  // From then on the time moves with the game's clock, and the device is that many hours east of UTC.
  static void SetTestTime(const DateTime& utc, int hoursEast = 0);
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
  DateTime ToLocal() const;              // of a UTC one: what the device's clock shows then
  DateTime ToUtc() const;                // of a local one
  int64_t ToUnix() const;
  std::string Text() const;                             // "2026-12-22T09:30:00"
  std::string UtcText() const { return Text() + "Z"; }  // of a UTC one, for `ParseUtc`
  std::string DateText() const;                         // "2026-12-22"
  friend auto operator<=>(const DateTime&, const DateTime&) = default;
};
