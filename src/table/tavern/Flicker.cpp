/*
 * Fades an image's alpha to and fro without end: Aim picks the next target, OnUpdate moves towards
 * it and calls Aim again on arrival.
 */
#include "table/tavern/Flicker.h"

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(Flicker)

void Flicker::OnStarted() {
  lightSprite = Get<Image>();
  if (!hasMinMax) {
    minLow = timeMin = 0.45f;
    minHigh = timeMax = 0.8f;
    maxLow = 0.5f;
    maxHigh = 0.7f;
  }
  Aim();
}

// By turns to a dim and to a bright one, both in the same time.
void Flicker::Aim() {
  isFading = !isFading;
  if (isFading) time = Chance::Range(timeMin, timeMax);
  // Starts from the alpha now seen, so that one fade joins the next without a jump.
  from = lightSprite->Alpha();
  to = isFading ? Chance::Range(minLow, minHigh) : Chance::Range(maxLow, maxHigh);
  begin = Clock::Seconds();
}

void Flicker::OnUpdate() {
  if (!Clock::IsTime(Clock::calm)) return;
  const float part = Clamp01(float(Clock::Seconds() - begin) / time);
  lightSprite->SetAlpha(Lerp(from, to, Eased(Ease::OutQuad, part)));
  // Clamping gives exactly 1 once the time is up.
  if (part == 1) Aim();
}
