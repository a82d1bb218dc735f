/*
 * Holds the parts of the random picks that need no template.
 */
#include "gamedata/ListExtensions.h"

#include <stdexcept>

#include "platform/base/Chance.h"

SubtractiveGenerator& ExtensionMethods::rng() {
  // Seeded once, at the first call; all unseeded shuffles then draw from this one sequence.
  static SubtractiveGenerator generator(Chance::Range(0, INT32_MAX));
  return generator;
}

void ListExtensions::ThrowEmptyList() {
  throw std::logic_error("Cannot select a random item from an empty list");
}

int ListExtensions::EngineIndex(int count) { return Chance::Range(0, count); }
