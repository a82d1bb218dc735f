/*
 * Turns outlines into a picture whose pixels tell how far they are from the nearest edge and on
 * which side. EdgesOf gets such outlines from the opaque parts of an image. DrawDistanceField
 * first finds the distance for each pixel, then asks CountTurns for the side, and packs both into
 * one byte. The outlines have to be closed, or the count would not return to 0 behind them.
 */
#include "platform/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace {

// How often the outline turns around the middle of each pixel; not 0 is inside.
std::vector<int8_t> CountTurns(const std::vector<Edge>& edges, int width, int height) {
  std::vector<int8_t> turns(size_t(width) * size_t(height));
  for (const Edge& edge : edges) {
    const bool isDown = edge.to.y > edge.from.y;
    const Vector2 top = isDown ? edge.from : edge.to, bottom = isDown ? edge.to : edge.from;
    // Takes the rows whose middle lies from top up to but not including bottom, so a corner shared
    // by two edges counts once. An edge from 1 to 3 covers rows 1 and 2. A level edge covers none,
    // so its slope, a division by zero, is never used.
    const int firstRow = std::max(0, int(std::ceil(top.y - 0.5f)));
    const int endRow = std::min(height, int(std::ceil(bottom.y - 0.5f)));
    const float slope = (bottom.x - top.x) / (bottom.y - top.y);
    for (int y = firstRow; y < endRow; ++y) {
      // The first pixel whose middle is not left of the crossing: 2.3 gives column 2. Crossings
      // left of the picture go into column 0, as they still count for the whole row; those beyond
      // the right side affect nothing.
      const int x = int(std::ceil(top.x + (float(y) + 0.5f - top.y) * slope - 0.5f));
      if (x < width) turns[size_t(y * width + std::max(0, x))] += isDown ? 1 : -1;
    }
  }
  // So far only the crossings are marked; a running sum along each row turns them into counts.
  for (int y = 0; y < height; ++y)
    for (int x = 1; x < width; ++x) turns[size_t(y * width + x)] += turns[size_t(y * width + x - 1)];
  return turns;
}

}  // namespace

std::vector<Edge> EdgesOf(const std::vector<uint8_t>& pixels, int width, int height, int margin) {
  const auto isOpaque = [&](int x, int y) {
    return x >= 0 && x < width && y >= 0 && y < height && pixels[size_t(y * width + x) * 4 + 3] > 127;
  };
  // Side n runs from corner n to corner n + 1 and touches beside[n], so both tables must keep the
  // same order. Right sides run down and left sides up, which gives pixels inside a count of -1.
  constexpr int around[5][2] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}};  // a pixel's corners
  constexpr int beside[4][2] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};        // what its sides touch
  std::vector<Edge> edges;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      for (int side = 0; isOpaque(x, y) && side < 4; ++side) {
        // Sides between two opaque pixels are left out, so two neighbours give six edges, not
        // eight. Beyond the image counts as clear, which closes shapes at its rim.
        if (isOpaque(x + beside[side][0], y + beside[side][1])) continue;
        const auto corner = [&](const int(&at)[2]) {
          return Vector2(float(x + at[0] + margin), float(y + at[1] + margin));
        };
        edges.push_back({corner(around[side]), corner(around[side + 1])});
      }
  return edges;
}

std::vector<uint8_t> DrawDistanceField(const std::vector<Edge>& edges, int width, int height, float spread,
                                       float growth) {
  // Each edge is compared only with the pixels that it can reach, so that long rows stay simple loops.
  const float reach = spread + std::abs(growth) + 1;
  // Squared distances compare just as well and leave one root per pixel for the end.
  std::vector<float> nearest(size_t(width) * size_t(height), reach * reach);
  for (const Edge& edge : edges) {
    const float dx = edge.to.x - edge.from.x, dy = edge.to.y - edge.from.y;
    const float squaredLength = dx * dx + dy * dy;
    // An edge without length gets 0 here and is measured as a single point.
    const float part = squaredLength > 0 ? 1 / squaredLength : 0;
    const int left = std::max(0, int(std::min(edge.from.x, edge.to.x) - reach));
    const int right = std::min(width, int(std::max(edge.from.x, edge.to.x) + reach) + 1);
    const int top = std::max(0, int(std::min(edge.from.y, edge.to.y) - reach));
    const int bottom = std::min(height, int(std::max(edge.from.y, edge.to.y) + reach) + 1);
    for (int y = top; y < bottom; ++y) {
      float* const row = nearest.data() + y * width;
      const float py = float(y) + 0.5f - edge.from.y, fromX = edge.from.x - 0.5f;
      for (int x = left; x < right; ++x) {
        const float px = float(x) - fromX;
        // Where along the edge the nearest point lies, 0 at its beginning and 1 at its end;
        // clamping makes the ends count beyond them.
        float along = (px * dx + py * dy) * part;
        along = along < 0 ? 0 : along;
        along = along > 1 ? 1 : along;
        const float qx = px - along * dx, qy = py - along * dy;
        const float distance = qx * qx + qy * qy;
        row[x] = distance < row[x] ? distance : row[x];
      }
    }
  }

  const std::vector<int8_t> turns = CountTurns(edges, width, height);
  std::vector<uint8_t> pixels(nearest.size());
  for (size_t i = 0; i < pixels.size(); ++i) {
    const float distance = std::sqrt(nearest[i]);
    const float inside = (turns[i] ? distance : -distance) + growth;
    // The outline itself is 128. With a spread of 4 and no growth, 2 pixels inside give 191 and 2
    // outside give 64. Positive growth moves the outline outwards. spread must be above 0.
    pixels[i] = uint8_t(Clamp(128 + inside / spread * 127.5f, 0.0f, 255.0f));
  }
  return pixels;
}
