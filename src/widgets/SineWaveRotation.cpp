/*
 * Turns the object about x and y by two sines of the clock, each with its own speed and a random
 * phase from OnStarted, so that several cards do not sway in step. The angle about z is kept.
 */
#include "widgets/SineWaveRotation.h"

#include <cmath>

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"

DESCRIBE(SineWaveRotation)

void SineWaveRotation::OnStarted() {
  constexpr float round = 6.2831855f;
  targetRect = object;
  timeOffsetX = Chance::Range(0.0f, round);
  timeOffsetY = Chance::Range(0.0f, round);
}

void SineWaveRotation::OnUpdate() {
  if (!canRotate) return;
  const auto swing = [](float from, float to, double angle) {
    // Sine's -1 to 1 becomes 0 to 1: between -8 and 8 degrees a sine of 0.5 gives 0.75, thus 4
    // degrees.
    return Lerp(from, to, (float(std::sin(angle)) + 1) / 2);
  };
  const double time = Clock::Seconds();
  targetRect->SetLocalAngles({swing(minX, maxX, time * speedX + timeOffsetX),
                              swing(minY, maxY, time * speedY + timeOffsetY), targetRect->LocalAngles().z});
}
