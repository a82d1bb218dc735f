/*
 * Turns an image's rectangle into quads for the renderer. Draw cuts width and height separately
 * into strips, as the fill asks, and hands each pair of a column and a row to one shared step,
 * which cuts off what lies beyond the filled part, mirrors if asked and draws.
 */
#include "platform/drawing/Image.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/Renderer.h"

DESCRIBE(Image)

void Image::SetSprite(Sprite to) {
  if (to == sprite) return;
  sprite = to;
  NeedsDrawing();
}

void Image::SetNativeSize() {
  if (sprite) object->SetSize(sprite.Size());
}

void Image::SetFilledPart(float part) {
  if (part == filledPart) return;
  filledPart = part;
  NeedsDrawing();
}

namespace {

struct Strip {  // along one axis: from where to where in the object, showing which part of the picture
  float from, to, partFrom, partTo;
};

// The borders keep their size; when there is no room for both they shrink alike.
int Slice(float from, float length, float picture, float low, float high, Strip (&strips)[3]) {
  // Borders of 20 and 20 on a length of 30 give a squeeze of 0.75: each becomes 15 long, the
  // middle is empty and gets dropped, and 2 strips are returned. The 0.001 keeps two borders of 0
  // from a division by zero.
  const float squeeze = std::min(1.0f, length / std::max(low + high, 0.001f));
  const float lowEnd = from + low * squeeze, highStart = from + length - high * squeeze;
  int count = 0;
  for (const Strip& strip :
       {Strip{from, lowEnd, 0, low / picture}, Strip{lowEnd, highStart, low / picture, 1 - high / picture},
        Strip{highStart, from + length, 1 - high / picture, 1}})
    if (strip.to - strip.from > 0.001f) strips[count++] = strip;
  return count;
}

// A picture of 100 on a length of 250 gives three strips, the last 50 long and showing half the
// picture. `picture` must be above 0, or `at` would not advance; Draw checks that first.
List<Strip> Tile(float from, float length, float picture) {
  List<Strip> strips;
  constexpr int most = 200;  // a tiny picture on a large object is no reason to stand still
  for (float at = from; at < from + length - 0.001f && strips.Count() < most; at += picture) {
    const float to = std::min(at + picture, from + length);
    strips.Add({at, to, 0, (to - at) / picture});
  }
  return strips;
}

}  // namespace

void Image::Draw(Renderer& renderer) {
  const Rect whole = object->LocalRect();
  const Vector2 size = sprite.Size();
  const float shownEnd = whole.x + whole.width * Clamp01(filledPart);
  const auto draw = [&](const Strip& x, const Strip& y) {
    if (x.from >= shownEnd) return;
    // The part shrinks along with the strip, so the picture is cut off and not squeezed.
    const float to = std::min(x.to, shownEnd),
                partTo = Lerp(x.partFrom, x.partTo, (to - x.from) / (x.to - x.from));
    Rect local{x.from, y.from, to - x.from, y.to - y.from};
    Rect part{x.partFrom, y.partFrom, partTo - x.partFrom, y.partTo - y.partFrom};
    // Mirrored about the middle of the whole rectangle: in one from 0 to 100, a piece at 10 that
    // is 30 wide starts at 90 with width -30. This follows the cut, so a flipped image fills from
    // the right.
    if (isFlippedX) local = {2 * whole.x + whole.width - local.x, local.y, -local.width, local.height};
    renderer.DrawSprite(*object, local, sprite, color, material.Get(), part);
  };
  const Strip wide{whole.x, whole.Right(), 0, 1}, high{whole.y, whole.Top(), 0, 1};
  if (size.x <= 0 || size.y <= 0 || fill == Fill::Stretched) {
    draw(wide, high);
  } else if (fill == Fill::KeepsAspect) {
    const float scale = std::min(whole.width / size.x, whole.height / size.y);
    const Vector2 half = size * (scale / 2), middle = whole.Center();
    draw({middle.x - half.x, middle.x + half.x, 0, 1}, {middle.y - half.y, middle.y + half.y, 0, 1});
  } else if (fill == Fill::Tiled) {
    const List<Strip> columns = Tile(whole.x, whole.width, size.x);
    for (const Strip& row : Tile(whole.y, whole.height, size.y))
      for (const Strip& column : columns) draw(column, row);
  } else {
    const Sprite::Borders borders = sprite.SlicedBorders();
    Strip columns[3], rows[3];
    const int columnCount = Slice(whole.x, whole.width, size.x, borders.left, borders.right, columns);
    const int rowCount = Slice(whole.y, whole.height, size.y, borders.bottom, borders.top, rows);
    for (int row = 0; row < rowCount; ++row)
      for (int column = 0; column < columnCount; ++column) draw(columns[column], rows[row]);
  }
}
