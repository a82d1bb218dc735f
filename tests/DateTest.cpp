/*
 * Tests reading, writing and reckoning with dates, and the clock that tests can set. Most cases go
 * through text: a date is parsed and its written form compared. The set clock belongs to the whole
 * process, so each test that sets it ends it again.
 */
#include <gtest/gtest.h>

#include "platform/base/DateTime.h"
#include "platform/device/Loop.h"

namespace {

TEST(Date, IsReadAsItIsWritten) {
  struct Case {
    const char *text, *date;  // no date: refused
  };
  // The time, a fraction and a zone may be missing, but what is begun must be complete: a bare
  // point or '+1' is refused. The zone is read and then ignored here, so 09:30:05+01:00 stays
  // 09:30:05. 2024 has a 29 February, 2026 has none.
  for (const Case& c : std::initializer_list<Case>{
           {"2026-12-22T09:30:05", "2026-12-22T09:30:05"},
           {"2026-12-22", "2026-12-22T00:00:00"},
           {"2024-02-29 23:59:59", "2024-02-29T23:59:59"},
           {"2026-12-22T09:30:05Z", "2026-12-22T09:30:05"},
           {"2026-12-22T09:30:05.1234567+01:00", "2026-12-22T09:30:05"},
           {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
           {"9999-12-31T23:59:59.999Z", "9999-12-31T23:59:59"},
           {"", nullptr},
           {"2026-02-29", nullptr},
           {"2026-13-01", nullptr},
           {"0000-01-01", nullptr},
           {"2026-12-22T24:00:00", nullptr},
           {"2026-12-22T09:30:05.", nullptr},
           {"2026-12-22T09:30:05+1", nullptr},
           {"2026-12-22 ", nullptr},
           {"22.12.2026 09:30", nullptr},
       }) {
    DateTime date;
    EXPECT_EQ(DateTime::Parse(c.text, date), c.date != nullptr) << c.text;
    if (c.date) EXPECT_EQ(date.Text(), c.date);
  }
}

TEST(Date, OfAWebAnswer) {
  DateTime date;
  ASSERT_TRUE(DateTime::ParseHttp("Sun, 06 Nov 1994 08:49:37 GMT", date));
  EXPECT_EQ(date.Text(), "1994-11-06T08:49:37");
  // The last one has the right form but names a day that November doesn't have.
  for (const char* text : {"", "Sun", "1994-11-06T08:49:37Z", "Sun, 06 ovD 1994 08:49:37 GMT",
                           "Sun, 06 Nov 1994 08:49:37 CET", "Sun, 31 Nov 1994 08:49:37 GMT"})
    EXPECT_FALSE(DateTime::ParseHttp(text, date)) << text;
}

TEST(Date, OfTheWholeWorldsClock) {
  DateTime::SetTestTime(DateTime::Of(2026, 12, 22, 9, 30), 3);
  EXPECT_EQ(DateTime::Now().ToUtc(), DateTime::UtcNow());
  DateTime::EndTestTime();
  // The real clock is read twice, so the two are compared by the minute and not by the second.
  EXPECT_EQ(DateTime::Now().ToUtc().seconds / 60, DateTime::UtcNow().seconds / 60);
  // ParseUtc does reckon with the zone: 09:30 at +05:30 is 04:00, and 23:30 at -01:00 is 00:30 of
  // the next day. Without a zone the time counts as UTC.
  for (const auto& [text, utc] : std::initializer_list<std::pair<const char*, const char*>>{
           {"2026-12-22T09:30:00", "2026-12-22T09:30:00Z"},
           {"2026-12-22T09:30:00Z", "2026-12-22T09:30:00Z"},
           {"2026-12-22T09:30:00.1234567+05:30", "2026-12-22T04:00:00Z"},
           {"2026-12-22 23:30:00-01:00", "2026-12-23T00:30:00Z"},
           {"2026-12-22", "2026-12-22T00:00:00Z"}}) {
    DateTime date;
    EXPECT_TRUE(DateTime::ParseUtc(text, date)) << text;
    EXPECT_EQ(date.UtcText(), utc) << text;
  }
}

TEST(Date, KnowsItsCalendar) {
  const DateTime date = DateTime::Of(2024, 12, 31, 17, 45, 9);
  EXPECT_EQ(date.DayOfYear(), 366);
  EXPECT_EQ(date.DayOfWeek(), 2);  // a Tuesday
  // Packs the time into one number: 17, 45 and 9 give 174509.
  EXPECT_EQ(date.Hour() * 10000 + date.Minute() * 100 + date.Second(), 174509);
  EXPECT_EQ(date.AddDays(1).Date().Text(), "2025-01-01T00:00:00");
  EXPECT_EQ(DateTime::FromUnix(951827696).Text(), "2000-02-29T12:34:56");
  EXPECT_EQ(DateTime::Of(2000, 2, 29, 12, 34, 56).ToUnix(), 951827696);
  EXPECT_EQ(DateTime().DayOfWeek(), 1);
}

TEST(Date, MovesWithTheGamesClockInTests) {
  Loop::StartWithoutScreen();
  DateTime::SetTestTime(DateTime::Of(2026, 12, 31, 23, 59, 58), 1);
  EXPECT_EQ(DateTime::Now().Text(), "2027-01-01T00:59:58");
  // Three seconds of play carry 23:59:58 over the end of the year to 00:00:01. The local time is
  // an hour ahead.
  Loop::Play(3);
  EXPECT_EQ(DateTime::UtcNow().Text(), "2027-01-01T00:00:01");
  DateTime::EndTestTime();
  EXPECT_GT(DateTime::UtcNow(), DateTime::Of(2025, 1, 1));
}

}  // namespace
