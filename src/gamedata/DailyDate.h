#pragma once
#include <string>

#include "platform/base/DateTime.h"

// What "today" means:
// - A day ends at midnight by the phone's clock; then the menus that show it close (Menu.h).
// - A server says which day is on; without one the phone does (playerdata/CurrentDate.cpp).
// - Whoever shows a day keeps its date, so that no price changes under an open menu.
// - Only what is over by both clocks is refused or deleted.
// - The merchant counts hours (`ShopOffers::period`), chests the days of UTC.
bool IsToday(const DateTime& day);
int64_t TimeUntilEndOfDay(const DateTime& date);  // in seconds; its last one has none left
std::string TimeLeftToday();                      // "03:12:59"

// The day of a daily run as its set-up and its saved run keep it: "2026-12-22", never in the device's own
// form, so that a run is still found after the player has changed the region.
std::string WriteDailyDate(const DateTime& day);
bool ReadDailyDate(const std::string& text, DateTime& day);
bool IsSameDailyDate(const std::string& a, const std::string& b);  // false when either can't be read
