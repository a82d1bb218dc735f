#pragma once
#include "platform/base/Clock.h"
#include "platform/base/Ref.h"

class Tween;

// Keeps all running tweens in the order in which they were started. Only the loop and the tweens call it.
class Tweens {
 public:
  static void Advance();
  static int Count();
  static Clock::Micros TimeToNext();  // until the next one ends or its delay does; INT64_MAX without any

 private:
  friend class Tween;
  friend class TweenSequence;
  friend void StopTweens(Ref<Kept> target);
  friend void StopAllTweens();
  friend bool HasTweens(Ref<Kept> target);
  static void Add(Tween& tween);
  static void Release(Tween& tween);  // a sequence moves it from now on
  static void Sweep();
};
