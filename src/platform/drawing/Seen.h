#pragma once
#include <vector>

#include "platform/base/Geometry.h"

class Graphic;

// A graphic that is seen, with what groups, masks and canvases above it decide. The renderer draws them, and
// the pointer finds among them what it hits.
struct Seen {
  Graphic* graphic;
  int order;
  float alpha;
  Rect clip;  // in the world; `noClip` when nothing masks it
  static constexpr Rect noClip{-1e9f, -1e9f, 2e9f, 2e9f};
};

const std::vector<Seen>& WhatIsSeen();  // from the back to the front
