#pragma once
#include <initializer_list>

#include "platform/motion/Tween.h"

// Up to four numbers of an object, image or group, and how they are read and written.
struct Tween::Track {
  void (*read)(const Kept& of, float* values);
  void (*write)(Kept& of, const float* values);
  int count;
  bool isAngle = false;

  Held<Tween> Start(Ref<Kept> target, std::initializer_list<float> to, float seconds) const;
  Held<Tween> StartShake(Ref<Kept> target, float seconds, Shake shake) const;
  void ReadStart(Tween& tween) const;
  void Write(Tween& tween, float eased) const;
};
