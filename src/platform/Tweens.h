#pragma once
#include "platform/Clock.h"

// Moves all running tweens on; only the loop calls it.
class Tweens {
 public:
  static void Advance();
  static int Count();
  static Clock::Micros TimeToNext();  // until the next one ends; INT64_MAX without any
};
