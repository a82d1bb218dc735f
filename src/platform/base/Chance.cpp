#include "platform/base/Chance.h"

#include <chrono>
#include <random>
#include <utility>

namespace {

uint64_t SeedOfThisStart() {
  const auto now = std::chrono::system_clock::now().time_since_epoch().count();
  return uint64_t(std::random_device{}()) << 32 ^ uint64_t(now);
}

uint64_t& State() {
  static uint64_t state = SeedOfThisStart();
  return state;
}

uint32_t always = 0;  // unless 0

// SplitMix64: one addition and a mixing of bits. A generator and ranges of our own, since those of the
// standard library may differ from one machine to the next.
uint32_t Next() {
  if (always) return always;
  uint64_t bits = State() += 0x9E3779B97F4A7C15;
  bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
  return uint32_t((bits ^ bits >> 31) >> 32);
}

}  // namespace

int Chance::Range(int from, int to) {
  const int64_t width = int64_t(to) - from;
  const uint64_t size = uint64_t(width < 0 ? -width : width);
  const int64_t step = int64_t(Next() * size >> 32);  // below `size`, or 0 when that is 0
  return int(from + (width < 0 ? -step : step));
}

float Chance::Range(float from, float to) {
  if (from > to) std::swap(from, to);
  const float share = float(Next() >> 8) / float((1 << 24) - 1);
  return Clamp(Lerp(from, to, share), from, to);  // rounding may step over an end
}

Vector2 Chance::InUnitDisc() {
  for (;;) {
    const Vector2 point = {Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
    if (point.x * point.x + point.y * point.y <= 1) return point;
  }
}

void Chance::SetSeed(uint64_t seed) { State() = seed; }
void Chance::SetAlways(float share) { always = uint32_t(double(share) * UINT32_MAX); }
