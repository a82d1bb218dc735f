#pragma once
#include <cstdint>
#include <vector>

#include "platform/base/Geometry.h"

// A straight piece of an outline; the outlines of a shape are closed.
struct Edge {
  Vector2 from, to;
};

// What surrounds the opaque part of a picture (RGBA, the top row first), moved right and down by `margin`.
std::vector<Edge> EdgesOf(const std::vector<uint8_t>& pixels, int width, int height, int margin);

// Draws a shape so that it is sharp at every size: each pixel tells how far its middle is from the nearest
// edge. 128 is on the edge, 255 is `spread` pixels inside, 0 as far outside. Pixels and edges count from the
// upper left corner. `growth` makes the shape fatter by so many pixels all around.
std::vector<uint8_t> DrawDistanceField(const std::vector<Edge>& edges, int width, int height, float spread,
                                       float growth = 0);
