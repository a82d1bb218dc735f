#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

// Many small pictures side by side on a few large ones, the layers of one texture array, so that all of them
// can be drawn at once. The renderer keeps one for pictures and one for glyphs.
class Sheets {
 public:
  static constexpr int side = 2048;
  // `levels`: how many sizes are kept, each half as large as the one before, for what is drawn small; more
  // than one needs four bytes a pixel. It begins with `fewest` layers and likes to keep to `enough`.
  Sheets(int bytesPerPixel, int levels, int fewest, int enough)
      : bytesPerPixel(bytesPerPixel),
        levels(levels),
        fewest(fewest),
        enough(enough),
        gutter(1 << (levels - 1)) {}

  struct Place {
    int layer = 0, x = 0, y = 0, width = 0, height = 0;
  };
  Place Reserve(int width, int height);         // at most `largest` wide and high
  bool IsFullFor(int width, int height) const;  // without another sheet

  // Then it may lie where others do, which have to go. `worth`: how much is lost with one, in pixels; at the
  // first place that costs nothing, else at the cheapest. Beyond `most` there is none: it has no width.
  struct Lying {
    Place place;
    int worth;
  };
  Place ReserveOver(const std::vector<Lying>& others, int width, int height, int most);
  bool Touch(const Place& a, const Place& b) const;  // only one of them can be there
  static constexpr int largest = side - 16;
  void Fill(const Place& place, const uint8_t* pixels);  // the top row first

  void Start();              // with a new graphics context: all is empty
  void Forget();             // all pictures; the room that they took beyond `enough` is given back
  bool NeedAnother() const;  // what has been reserved needs a new sheet, or takes more than enough
  void Bind(int unit);
  size_t Bytes() const;

 private:
  // What lies on a layer is stacked on what came before; its upper outline goes in steps from left to right.
  struct Step {
    int x, width, y;
  };
  using Outline = std::vector<Step>;
  struct Spot {
    size_t step = 0;
    int y = side;
  };
  static int HeightAt(const Outline& outline, size_t step, int width);  // where so wide a picture would lie
  static Spot Lowest(const Outline& outline, int width);
  static void Raise(Outline& outline, size_t step, int width, int to);
  void Grow(int to);
  int Framed(int length) const {  // with its gutter, in whole pixels of the smallest size too
    return (length + 3 * gutter - 1) / gutter * gutter;
  }

  const int bytesPerPixel, levels, fewest, enough;
  const int gutter;  // around each picture its edge is repeated, so that neighbours don't shine in
  unsigned texture = 0;
  int layers = 0;
  std::vector<Outline> outlines;  // of each layer
  std::vector<uint8_t> framed;    // the picture with its gutter
};
