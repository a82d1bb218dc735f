#pragma once
#include <cstdint>

#include "platform/base/Geometry.h"

// The engine's own chance: tilts, jitter, effects, and the picks that no seed decides. What a seeded run
// deals is drawn from its own generator instead (gamedata/SeededRandom.h).
class Chance {
 public:
  static int Range(int from, int to);        // `to` is excluded; bounds may be reversed; equal: that number
  static float Range(float from, float to);  // both ends included; bounds may be reversed
  static float Fraction() { return Range(0.0f, 1.0f); }
  static Vector2 InUnitDisc();
  static void SetSeed(uint64_t seed);  // tests play the same game each time
  // For tests: from now on every draw falls at this share of its range, however many effects draw, too. Stay
  // between 0.15 and 0.85, or no point in the disc is ever found. 0: by chance again.
  static void SetAlways(float share);
};
