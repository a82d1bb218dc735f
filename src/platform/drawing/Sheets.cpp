/*
 * Packs pictures into the square layers of a texture array and uploads them with their smaller
 * sizes. Finding a place is arithmetic on `outlines` alone; `Reserve` may therefore open layers
 * that the texture doesn't have yet, and `Fill` grows it before uploading. `ReserveOver` gives out
 * places that may be taken already, and once it has succeeded the present layers are closed to
 * `Reserve` until `Forget` or `Start` clears the outlines. What reaches OpenGL needs a current
 * context.
 */
#include "platform/drawing/Sheets.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>

// The texture isn't deleted: its name belonged to the old context and could mean another texture
// in the new one.
void Sheets::Start() {
  texture = 0, layers = 0;
  outlines.clear();
}

void Sheets::Forget() {
  outlines.clear();
  // A texture that is kept still has its old pixels, which later fills overwrite.
  if (layers <= enough) return;
  glDeleteTextures(1, &texture);
  texture = 0, layers = 0;
}

void Sheets::Bind(int unit) {
  if (!texture) Grow(fewest);
  glActiveTexture(GL_TEXTURE0 + GLenum(unit));
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
}

// A texture can't be enlarged: a larger one takes over what is on the old one.
void Sheets::Grow(int to) {
  GLuint larger = 0;
  glGenTextures(1, &larger);
  glBindTexture(GL_TEXTURE_2D_ARRAY, larger);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, bytesPerPixel == 4 ? GL_RGBA8 : GL_R8, side, side, to);
  for (const auto& [name, value] :
       {std::pair(GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR),
        std::pair(GL_TEXTURE_MAG_FILTER, GL_LINEAR), std::pair(GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE),
        std::pair(GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE)})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GLenum(name), value);
  if (texture) {
    // The caller's read framebuffer is put back afterwards. The copies go from the old texture,
    // attached to `reader`, to `larger`, which is still bound from above.
    GLint drawnTo = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &drawnTo);
    GLuint reader = 0;
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
    for (int layer = 0; layer < layers; ++layer)
      for (int level = 0; level < levels; ++level) {
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, level, layer);
        glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, side >> level, side >> level);
      }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(drawnTo));
    glDeleteFramebuffers(1, &reader);
    glDeleteTextures(1, &texture);
  }
  texture = larger;
  layers = to;
}

namespace {

// Each pixel becomes the mean of four. Two of its four colours are added at a time, 16 bits for each.
void Halve(std::vector<uint8_t>& pixels, size_t width, size_t height) {
  // Four bytes and the 2 for rounding come to at most 1022, so no sum spills into its neighbour:
  // 1, 2, 2, 2 give (7 + 2) >> 2 = 2. The result can go into the same buffer because `to` never
  // overtakes what is still to be read.
  constexpr uint32_t two = 0x00ff00ff, half = 0x00020002;
  uint32_t* const all = reinterpret_cast<uint32_t*>(pixels.data());
  for (size_t y = 0; y < height / 2; ++y) {
    uint32_t* const to = all + y * (width / 2);
    const uint32_t *upper = all + 2 * y * width, *lower = upper + width;
    for (size_t x = 0; x < width / 2; ++x, upper += 2, lower += 2) {
      const uint32_t a = upper[0], b = upper[1], c = lower[0], d = lower[1];
      const uint32_t even = (a & two) + (b & two) + (c & two) + (d & two) + half;
      const uint32_t odd = (a >> 8 & two) + (b >> 8 & two) + (c >> 8 & two) + (d >> 8 & two) + half;
      to[x] = (even >> 2 & two) | (odd >> 2 & two) << 8;
    }
  }
}

}  // namespace

bool Sheets::NeedAnother() const { return int(outlines.size()) > std::min(enough, std::max(fewest, layers)); }

size_t Sheets::Bytes() const {
  size_t bytes = 0;
  for (int level = 0; level < levels; ++level) bytes += size_t(side >> level) * size_t(side >> level);
  return bytes * size_t(layers) * size_t(bytesPerPixel);
}

int Sheets::HeightAt(const Outline& outline, size_t step, int width) {
  const int right = outline[step].x + width;
  if (right > side) return side;
  int y = 0;
  for (; step < outline.size() && outline[step].x < right; ++step) y = std::max(y, outline[step].y);
  return y;
}

// The steps under the picture go, and one that reaches further is cut, so the widths still add up
// to `side`. On an empty layer, 64 wide raised to 32 turns {0, 2048, 0} into {0, 64, 32} and {64,
// 1984, 0}.
void Sheets::Raise(Outline& outline, size_t step, int width, int to) {
  const int x = outline[step].x, right = x + width;
  auto covered = outline.begin() + long(step);
  while (covered != outline.end() && covered->x + covered->width <= right) covered = outline.erase(covered);
  if (covered != outline.end() && covered->x < right) {
    covered->width -= right - covered->x;
    covered->x = right;
  }
  outline.insert(covered, {x, width, to});
}

Sheets::Spot Sheets::Lowest(const Outline& outline, int width) {
  Spot lowest;
  for (size_t step = 0; step < outline.size(); ++step)
    if (const int y = HeightAt(outline, step, width); y < lowest.y) lowest = {step, y};
  return lowest;
}

// Where it raises the outline least; another layer only when there is no room on those before.
Sheets::Place Sheets::Reserve(int width, int height) {
  const int needsWidth = Framed(width), needsHeight = Framed(height);
  // This ends because a picture of at most `largest` fits an empty layer, as long as the gutter is
  // at most 8.
  for (size_t layer = 0;; ++layer) {
    if (layer == outlines.size()) outlines.push_back({{0, side, 0}});
    Outline& outline = outlines[layer];
    const auto [step, y] = Lowest(outline, needsWidth);
    if (y + needsHeight > side) continue;
    const Place place{int(layer), outline[step].x + gutter, y + gutter, width, height};
    Raise(outline, step, needsWidth, y + needsHeight);
    return place;
  }
}

bool Sheets::IsFullFor(int width, int height) const {
  // While fewer layers are in use than the texture has or will begin with, a fresh one can be
  // opened without growing it.
  if (int(outlines.size()) < std::max(layers, fewest)) return false;
  return std::all_of(outlines.begin(), outlines.end(), [&](const Outline& outline) {
    return Lowest(outline, Framed(width)).y + Framed(height) > side;
  });
}

// Both positions lie past their own gutter, so the framed rectangles can be compared without
// taking it off.
bool Sheets::Touch(const Place& a, const Place& b) const {
  return a.layer == b.layer && a.x < b.x + Framed(b.width) && b.x < a.x + Framed(a.width) &&
         a.y < b.y + Framed(b.height) && b.y < a.y + Framed(a.height);
}

// Where another one lies, as the cards of a list do in turn, or right beside or below one.
Sheets::Place Sheets::ReserveOver(const std::vector<Lying>& others, int width, int height, int most) {
  Place best;
  // A cost of exactly `most` is still allowed; after that only a cheaper place replaces the best,
  // and at 0 the search stops.
  int least = most + 1;
  const auto consider = [&](int layer, int x, int y) {
    if (x - gutter + Framed(width) > side || y - gutter + Framed(height) > side) return;
    const Place place{layer, x, y, width, height};
    int cost = 0;
    for (const Lying& other : others)
      if (other.worth > 0 && Touch(place, other.place) && (cost += other.worth) >= least) return;
    best = place, least = cost;
  };
  for (const auto& [its, worth] : others)
    if (least > 0) consider(its.layer, its.x, its.y);
  for (const auto& [its, worth] : others)
    if (least > 0) {
      consider(its.layer, its.x + Framed(its.width), its.y);
      consider(its.layer, its.x, its.y + Framed(its.height));
    }
  if (best.width > 0)
    for (Outline& outline : outlines) outline = {{0, side, side}};  // from now on only this way
  return best;
}

// With 4 layers made and a fifth reserved, the texture grows to 6. The picture needs at least one
// row and one column, from which the gutter is copied.
void Sheets::Fill(const Place& place, const uint8_t* pixels) {
  // By halves: enlarging copies what is there.
  if (int(outlines.size()) > layers) Grow(std::max({int(outlines.size()), layers + layers / 2, fewest}));

  const size_t size = size_t(bytesPerPixel);
  size_t width = size_t(Framed(place.width)), height = size_t(Framed(place.height));
  framed.resize(width * height * size);
  for (size_t y = 0; y < height; ++y) {
    const int from = std::clamp(int(y) - gutter, 0, place.height - 1);
    const uint8_t* const row = pixels + size_t(from) * size_t(place.width) * size;
    uint8_t* const to = framed.data() + y * width * size;
    std::memcpy(to + size_t(gutter) * size, row, size_t(place.width) * size);
    for (int x = 0; x < gutter; ++x) std::memcpy(to + size_t(x) * size, row, size);
    for (size_t x = size_t(gutter + place.width); x < width; ++x)
      std::memcpy(to + x * size, row + size_t(place.width - 1) * size, size);
  }

  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
  // Rows of one-byte pixels needn't be a multiple of four bytes long, which OpenGL assumes by
  // default.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  for (int level = 0; level < levels; ++level) {
    if (level > 0) {
      Halve(framed, width, height);
      width /= 2, height /= 2;
    }
    // The shifts lose nothing, as framed places start at multiples of the gutter: with 3 levels it
    // is 4, and a corner at 60 goes to 30 and 15.
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, (place.x - gutter) >> level, (place.y - gutter) >> level,
                    place.layer, GLsizei(width), GLsizei(height), 1, bytesPerPixel == 4 ? GL_RGBA : GL_RED,
                    GL_UNSIGNED_BYTE, framed.data());
  }
}
