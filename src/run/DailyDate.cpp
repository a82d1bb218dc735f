/*
 * Writes a day as text, reads it back, compares two such texts and makes a number from a day.
 */
#include "run/DailyDate.h"

std::string WriteDailyDate(const DateTime& day) { return day.DateText(); }

bool ReadDailyDate(const std::string& text, DateTime& day) { return DateTime::Parse(text, day); }

// False if either text can't be read, even when both are equal.
bool IsSameDailyDate(const std::string& a, const std::string& b) {
  DateTime first, second;
  return ReadDailyDate(a, first) && ReadDailyDate(b, second) && first.Date() == second.Date();
}

// Day, month and year stand side by side without padding: 5 March 2024 gives 532024.
int DailySeed(const DateTime& day) {
  return std::stoi(std::to_string(day.Day()) + std::to_string(day.Month()) + std::to_string(day.Year()));
}
