#pragma once
#include <string>

#include "platform/base/DateTime.h"

// Some moments are saved as a number: tenths of a microsecond since the year 1, with a mark that says UTC.
std::string WriteSavedMoment(const DateTime& utc);
bool ReadSavedMoment(const std::string& text, DateTime& utc);  // false, and nothing changed, when it is none
