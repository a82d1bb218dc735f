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
  // Whether one of so many even moments a second falls into this frame. All that stirs in a still room keeps to
  // the same ones, so that they share their pictures and spare the battery.
  static bool IsTime(int timesASecond) {
    return now * timesASecond / 1000000 != (now - frameMicros) * timesASecond / 1000000;
  }
  static constexpr int calm = 20;
  static Micros ToMicros(double seconds) { return Micros(seconds * 1e6 + (seconds < 0 ? -0.5 : 0.5)); }

 private:
  friend class Loop;
  static inline Micros now = 0, frameMicros = 0;
  static inline int64_t frame = 0;
};
