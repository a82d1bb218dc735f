#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/text/TextTags.h"

class Font;
struct FontLetter;

// What a text asks of its layout.
struct TextSettings {
  float fontSize = 36, smallestSize = 0, lineSpacing = 1;
  float across = 0.5f, down = 0.5f;  // where its lines stand: 0 left or top, 1 right or bottom
  bool isWrapped = true, isStruck = false;
};

// Whether a line may end at a place. A poor one is taken only where no good one is near.
enum class TextBreak : uint8_t { Never, Poor, Good };

// Finds the lines of a text and the place of each letter. A line is as high as its font asks, and its
// capitals stand in its middle, so that a number in a frame looks centred. Text owns one and keeps it until
// its letters, its size or its rectangle change; nothing here needs a screen.
struct TextLayout {
  void Read(std::string_view text, bool isPlain, Font& font, float fontSize);
  Vector2 Measure(const TextSettings& settings, float maxWidth);  // 0: as wide as it wants
  void Place(const TextSettings& settings, const Rect& in);

  // ---- what was read
  TaggedText tagged;
  const TaggedText::Style& StyleOf(uint16_t index) const { return tagged.styles[index]; }
  bool isRead = false, isPlaced = false;

  // ---- what was placed, around the object's pivot
  struct Glyph {
    const FontLetter* letter;  // or else an icon
    int16_t icon;
    uint16_t style;
    Vector2 corners[4];  // lower left, upper left, upper right, lower right
  };
  struct Strike {  // through a piece of a line
    Rect box;
    uint16_t style;
    int lastGlyph;
  };
  std::vector<Glyph> glyphs;
  std::vector<Strike> strikes;
  Rect rect, bounds;  // the object's rectangle; the lines in it
  float shrunk = 1;   // how much smaller than asked for it had to be
  int lineCount = 0;

 private:
  struct Unit {  // a letter, icon or line end, in parts of the font size
    const FontLetter* letter = nullptr;
    char32_t code = 0;
    float size = 1, kerning = 0, advance = 0;
    int16_t icon = -1;
    uint16_t style = 0;
    TextBreak breakBefore = TextBreak::Never;
  };
  struct Line {
    int first, end;
    float width, size;
  };
  TextBreak BreakBefore(size_t index, bool isJapanese) const;
  void BreakLines(float limit);
  void BreakEvenly(float limit, bool isCentred);
  Vector2 LinesSize(float lineSpacing) const;
  void FindSize(const TextSettings& settings, const Rect& in);
  void PlaceLine(const Line& line, float size, float left, float middle, bool isStruck);

  Font* font = nullptr;
  std::vector<Unit> units;
  std::vector<Line> lines;
  bool hasSplitWord = false;
};
