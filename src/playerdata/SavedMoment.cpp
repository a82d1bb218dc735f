/*
 * Packs whole seconds into one decimal number and back, with bit 62 as the mark for UTC.
 */
#include "playerdata/SavedMoment.h"

#include <charconv>

static constexpr int64_t ticksPerSecond = 10'000'000, isUtc = int64_t(1) << 62;

std::string WriteSavedMoment(const DateTime& utc) {
  return std::to_string(utc.seconds * ticksPerSecond | isUtc);
}

bool ReadSavedMoment(const std::string& text, DateTime& utc) {
  int64_t number = 0;
  const char* const end = text.data() + text.size();
  const auto [at, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || at != end) return false;
  // The mask drops the mark: 1 second is written as 4611686018437387904 and leaves 10000000 here.
  utc.seconds = (number & (isUtc - 1)) / ticksPerSecond;
  return true;
}
