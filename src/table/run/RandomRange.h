#pragma once
#include "table/run/GameController.h"

struct IntRange {
  int Min, Max;
  float Weight;
};
struct FloatRange {
  float Min, Max;
  float Weight;
};

// A number from one of several ranges, each chosen as often as its weight says. Not seeded. Spare.
struct RandomRange {
  static int Range(GameController::RandomSeedType randomSeedType, const List<IntRange>& ranges);
  static float Range(GameController::RandomSeedType randomSeedType, const List<FloatRange>& ranges);
};
