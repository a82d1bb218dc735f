/*
 * Packs many pictures into the layers of one array texture, in rows called shelves. `Reserve` only
 * does the bookkeeping and may name a layer that the texture lacks; `Fill` then enlarges the
 * texture and uploads the pixels. So a place must be reserved before it is filled, and `Forget`
 * makes all earlier places void.
 */
#include "platform/Sheets.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>

// Drops the texture's name without deleting it in GL, unlike `Forget`.
void Sheets::Start() {
  texture = 0, layers = 0;
  shelves.clear();
  filled.clear();
}

void Sheets::Forget() {
  shelves.clear();
  filled.clear();
  // A texture of one or two layers is kept and simply written over.
  if (layers <= 2) return;
  glDeleteTextures(1, &texture);
  texture = 0, layers = 0;
}

void Sheets::Bind(int unit) {
  if (!texture) Grow(1);
  glActiveTexture(GL_TEXTURE0 + GLenum(unit));
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
}

// A texture can't be enlarged: a larger one takes over what is on the old one.
void Sheets::Grow(int to) {
  GLuint larger = 0;
  glGenTextures(1, &larger);
  glBindTexture(GL_TEXTURE_2D_ARRAY, larger);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, bytesPerPixel == 4 ? GL_RGBA8 : GL_R8, side, side, to);
  for (const auto& [name, value] :
       {std::pair(GL_TEXTURE_MIN_FILTER, GL_LINEAR), std::pair(GL_TEXTURE_MAG_FILTER, GL_LINEAR),
        std::pair(GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE), std::pair(GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE)})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GLenum(name), value);
  // The old layers are copied through a temporary read framebuffer. The caller's binding is put
  // back afterwards, but the larger texture stays bound.
  if (texture) {
    GLint drawnTo = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &drawnTo);
    GLuint reader = 0;
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
    for (int layer = 0; layer < layers; ++layer) {
      glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, 0, layer);
      glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, side, side);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(drawnTo));
    glDeleteFramebuffers(1, &reader);
    glDeleteTextures(1, &texture);
  }
  texture = larger;
  layers = to;
}

Sheets::Place Sheets::Reserve(int width, int height) {
  const int needsWidth = width + 2 * gutter, needsHeight = height + 2 * gutter;
  Shelf* best = nullptr;
  // The lowest shelf that fits wins, unless it wastes too much height: a need of 40 accepts
  // shelves from 40 to 54.
  for (Shelf& shelf : shelves)
    if (side - shelf.used >= needsWidth && shelf.height >= needsHeight &&
        shelf.height <= needsHeight + needsHeight / 4 + 4 && (!best || shelf.height < best->height))
      best = &shelf;
  if (!best) {
    size_t layer = 0;
    while (layer < filled.size() && side - filled[layer] < needsHeight) ++layer;
    if (layer == filled.size()) filled.push_back(0);
    // Rounded up to a multiple of 8, so that pictures of nearly the same height can share a shelf:
    // 41 becomes 48, or what the layer has left if that is less.
    const int shelfHeight = std::min((needsHeight + 7) / 8 * 8, side - filled[layer]);
    best = &shelves.emplace_back(Shelf{int(layer), filled[layer], shelfHeight, 0});
    filled[layer] += shelfHeight;
  }
  // The place names the picture itself, inside its gutter.
  const Place place{best->layer, best->used + gutter, best->y + gutter, width, height};
  best->used += needsWidth;
  return place;
}

void Sheets::Fill(const Place& place, const uint8_t* pixels) {
  // By halves: enlarging copies what is there.
  if (int(filled.size()) > layers) Grow(std::max(int(filled.size()), layers + layers / 2));
  // `pixels` holds rows without padding between them. The edge pixels are repeated into the
  // gutter, so that linear filtering at the border doesn't mix in a neighbour.
  const size_t width = size_t(place.width), size = size_t(bytesPerPixel);
  const size_t framedWidth = width + 2 * gutter, framedHeight = size_t(place.height) + 2 * gutter;
  framed.resize(framedWidth * framedHeight * size);
  for (size_t y = 0; y < framedHeight; ++y) {
    // With a gutter of 2 and a height of 10, rows 0 to 2 all take row 0, and rows 11 to 13 take
    // row 9.
    const size_t from = size_t(std::clamp(int(y) - gutter, 0, place.height - 1));
    const uint8_t* const row = pixels + from * width * size;
    uint8_t* const to = framed.data() + y * framedWidth * size;
    std::memcpy(to + gutter * size, row, width * size);
    for (size_t i = 0; i < gutter; ++i) {
      std::memcpy(to + i * size, row, size);
      std::memcpy(to + (gutter + width + i) * size, row + (width - 1) * size, size);
    }
  }
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
  // Rows are packed tightly, and with one byte a pixel their length needn't be a multiple of GL's
  // default 4.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, place.x - gutter, place.y - gutter, place.layer,
                  GLsizei(framedWidth), GLsizei(framedHeight), 1, bytesPerPixel == 4 ? GL_RGBA : GL_RED,
                  GL_UNSIGNED_BYTE, framed.data());
}
