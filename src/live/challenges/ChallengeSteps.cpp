/*
 * Sets a mask's width to the stop on the road that matches the number of games reached, and keeps
 * its height.
 */
#include "live/challenges/ChallengeSteps.h"

#include <algorithm>
#include <iterator>

#include "platform/base/Log.h"
#include "platform/objects/SceneObject.h"

void ChallengeSteps::SetLength(const Ref<SceneObject>& mask, int games) {
  constexpr int lengths[] = {0, 112, 287, 452, 634, 914};
  // Counts outside 0 to 5 take the nearest end: 2 gives 287, 7 gives 914.
  const int length = lengths[std::clamp(games, 0, int(std::size(lengths)) - 1)];
  Log("move mask to " + std::to_string(length));
  mask->SetSize({float(length), mask->Size().y});
}
