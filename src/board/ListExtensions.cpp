/*
 * Backs the list and enum helpers with random numbers, the error for empty lists and text
 * comparison.
 */
#include "board/ListExtensions.h"

#include <stdexcept>

#include "platform/base/Chance.h"
#include "platform/base/PlainText.h"

SubtractiveGenerator& ExtensionMethods::rng() {
  // Seeded once, on the first call; later callers continue the same sequence.
  static SubtractiveGenerator generator(Chance::Range(0, INT32_MAX));
  return generator;
}

void ListExtensions::ThrowEmptyList() {
  throw std::logic_error("Cannot select a random item from an empty list");
}

int ListExtensions::EngineIndex(int count) { return Chance::Range(0, count); }

bool EnumExtensions::IsSameText(std::string_view a, std::string_view b) { return ::IsSameText(a, b); }
