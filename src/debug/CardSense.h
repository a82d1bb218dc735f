#pragma once
#include <string>

#include "platform/base/Geometry.h"
#include "platform/base/List.h"

// Plays cards as a careful beginner does: he arms himself, blocks and strikes, drinks when it helps, collects
// gold, and sells what is in the way. Enough to win a lesson's game sooner or later.
struct CardSense {
  struct Move {
    Vector2 from, to;  // for a finger, in screen points
    std::string what;
    int worth = 0;
  };
  static constexpr int lastResort = -1000;  // the worth of what ends him
  static List<Move> Moves();                // the best one first; the rules may refuse some
};
