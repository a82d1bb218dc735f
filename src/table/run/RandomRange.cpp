/*
 * Draws a number in two steps: Choose picks a range by weight, then a second draw picks the number
 * inside it.
 */
#include "table/run/RandomRange.h"

#include <stdexcept>

#include "platform/base/Chance.h"
#include "platform/base/Log.h"

namespace {

template <class Range>
Range Choose(const List<Range>& ranges) {
  if (ranges.IsEmpty()) throw std::invalid_argument("At least one range must be included.");
  if (ranges.Count() == 1) return ranges.First();
  const float all = ranges.Sum([](const Range& range) { return range.Weight; });
  const float drawn = Chance::Fraction();
  float total = 0;
  // With weights 1 and 3 the running total is 0.25, then 1: a draw of 0.2 takes the first range,
  // 0.6 the second.
  for (const Range& range : ranges)
    if ((total += range.Weight / all) >= drawn) return range;
  // Rounding can leave the total just below 1, and a draw above it ends here.
  return ranges.Last();
}

}  // namespace

int RandomRange::Range(GameController::RandomSeedType randomSeedType, const List<IntRange>& ranges) {
  const IntRange chosen = Choose(ranges);
  // The + 1 lets Max itself come up: 1 to 6 asks for Range(1, 7).
  if (randomSeedType == GameController::RandomSeedType::None)
    return Chance::Range(chosen.Min, chosen.Max + 1);
  LogError("NOT IMPLEMENTED");
  return 0;
}

float RandomRange::Range(GameController::RandomSeedType, const List<FloatRange>& ranges) {
  const FloatRange chosen = Choose(ranges);
  return Chance::Range(chosen.Min, chosen.Max);
}
