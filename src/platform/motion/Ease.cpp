#include <cmath>

#include "platform/motion/Tween.h"

namespace {

using Curve = float (*)(float);  // the "In" form; the others are made of it

float Sine(float t) { return 1 - std::cos(t * 1.57079633f); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
float Expo(float t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
float Bounce(float t) {  // thrown up: each bounce higher than the one before
  const float left = 1 - t;
  const auto arch = [&](float middle, float floor) {
    const float x = left - middle / 2.75f;
    return 1 - (7.5625f * x * x + floor);
  };
  if (left < 1 / 2.75f) return arch(0, 0);
  if (left < 2 / 2.75f) return arch(1.5f, 0.75f);
  if (left < 2.5f / 2.75f) return arch(2.25f, 0.9375f);
  return arch(2.625f, 0.984375f);
}

constexpr Curve curves[] = {Sine, Quad, Cubic, Back, Bounce, Expo};  // in the order of `Ease`

}  // namespace

float Eased(Ease ease, float t) {
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  if (ease == Ease::Linear) return t;
  const int index = int(ease) - int(Ease::InSine);
  const Curve in = curves[index / 3];
  switch (index % 3) {
    case 0:
      return in(t);
    case 1:
      return 1 - in(1 - t);
    default:
      return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
  }
}
