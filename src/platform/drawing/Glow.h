#pragma once
#include <algorithm>

#include "platform/base/Geometry.h"

// A colour that adds light to what lies beneath instead of covering it. `part`: 0 covers as any colour does,
// 1 only adds. The renderer multiplies by alpha, so brighter than white at a lower alpha is just that.
inline Color Glowing(const Color& color, float part) {
  const float covers = std::max(1 - part, 0.02f);
  return {color.r / covers, color.g / covers, color.b / covers, color.a * covers};
}
