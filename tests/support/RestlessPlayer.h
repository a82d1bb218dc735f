#pragma once
#include <string>

#include "gamedata/SeededRandom.h"
#include "platform/base/Geometry.h"

// A player who doesn't listen: he taps and drags anywhere, with one finger or two, presses the back key, and
// puts the phone away in the middle of it. Whatever he has done, an `ObedientPlayer` must be able to go on.
class RestlessPlayer {
 public:
  explicit RestlessPlayer(int seed) : random(seed) {}
  void ActUp();  // once or a few times
  std::string log;

 private:
  void ActOnce();
  Vector2 Anywhere();
  SeededRandom random;
};
