#pragma once
#include <cstdint>

// The one clock of the game. Waits, tweens, clips and particles all read it, in whole microseconds, so
// that two things of the same length that begin together also end together. The loop moves it on.
class Clock {
 public:
  using Micros = int64_t;
  static Micros Now() { return now; }
  static float FrameTime() { return float(frameMicros) * 1e-6f; }  // what this frame counts, at most 0.1 s
  static double Seconds() { return double(now) * 1e-6; }  // of play since the app started, without pauses
  static int64_t Frame() { return frame; }
  static Micros ToMicros(double seconds) { return Micros(seconds * 1e6 + (seconds < 0 ? -0.5 : 0.5)); }

 private:
  friend class Loop;
  static inline Micros now = 0, frameMicros = 0;
  static inline int64_t frame = 0;
};
