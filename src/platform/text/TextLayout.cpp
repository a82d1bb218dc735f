#include "platform/text/TextLayout.h"

#include <algorithm>

#include "platform/text/Fonts.h"

namespace {

constexpr float anyWidth = 1e9f;
constexpr float slack = 1.0005f;     // a text fits into the size that was measured for it
constexpr float iconHeight = 1.3f;   // of the capitals'
constexpr float iconMargin = 0.06f;  // on both sides, of the font size
constexpr float strikeHeight = 0.45f, strikeThickness = 0.14f;  // of the capitals'

bool IsAsian(char32_t c) {
  return (c >= 0x2e80 && c < 0xa000) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xfff0) ||
         c >= 0x20000;
}

// Between Japanese and Chinese characters a line may end anywhere, but no line begins with a full stop or a
// small kana, and none ends with an opening bracket.
bool CanBreakBetween(char32_t last, char32_t next) {
  if (last == ' ' || last == 0x200b) return next != ' ';
  if (next == ' ' || (!IsAsian(last) && !IsAsian(next))) return false;
  constexpr std::u32string_view notFirst =
      U"、。，．・：；？！）」』】〕〉》’”…ー々%％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.!?:;)/";
  constexpr std::u32string_view notLast = U"（「『【〔〈《‘“(/";
  return notFirst.find(next) == notFirst.npos && notLast.find(last) == notLast.npos;
}

}  // namespace

void TextLayout::Read(std::string_view text, bool isPlain, Font& with, float fontSize) {
  font = &with;
  tagged.Read(text, isPlain, fontSize);
  units.clear();
  const FontLetter* last = nullptr;
  char32_t lastCode = ' ';
  for (const TaggedText::Letter& letter : tagged.letters) {
    const TaggedText::Style& style = StyleOf(letter.style);
    Unit unit{.code = letter.code, .size = style.size, .icon = letter.icon, .style = letter.style};
    if (letter.icon >= 0) {
      const Sprite sprite = tagged.icons[size_t(letter.icon)].sprite;
      const float ratio = sprite ? sprite.Size().x / sprite.Size().y : 1;
      unit.advance = (font->CapitalHeight() * iconHeight * ratio + 2 * iconMargin) * style.size;
    } else if (letter.code != '\n') {
      unit.letter = &(style.isBold ? font->Bold() : *font).Find(letter.code);
      unit.advance = unit.letter->advance * style.size;
      if (last) unit.kerning = Font::Kerning(*last, *unit.letter) * style.size;
    }
    unit.canBreakBefore = !units.empty() && CanBreakBetween(lastCode, letter.code);
    last = unit.letter;
    lastCode = letter.code;
    units.push_back(unit);
  }
  isRead = true;
  isPlaced = false;
}

// ---------------------------------------------------------------- lines

void TextLayout::BreakLines(float limit) {
  lines.clear();
  hasSplitWord = false;
  const int count = int(units.size());
  for (int first = 0; first < count;) {
    Line line{first, -1, 0, 0};
    int nextFirst = -1, lastChance = -1;
    float x = 0, widthAtChance = 0;
    int i = first;
    for (; i < count && units[size_t(i)].code != '\n' && nextFirst < 0; ++i) {
      const Unit& unit = units[size_t(i)];
      if (unit.canBreakBefore && line.width > 0) lastChance = i, widthAtChance = line.width;
      x += (i > first ? unit.kerning : 0) + unit.advance;
      if (unit.code == ' ') continue;  // hangs over the line's end
      if (x > limit && i > first) {
        hasSplitWord |= lastChance < 0;
        nextFirst = lastChance < 0 ? i : lastChance;
        if (lastChance >= 0) line.width = widthAtChance;
      } else {
        line.width = x;
      }
    }
    const bool endsItself = nextFirst < 0;
    line.end = endsItself ? i : nextFirst;
    for (int k = first; k < std::max(line.end, first + 1); ++k)
      line.size = std::max(line.size, units[size_t(k)].size);
    lines.push_back(line);
    first = endsItself ? i + 1 : nextFirst;
  }
}

// Centred texts look best with lines of about the same length: takes the narrowest width that needs no
// further line.
void TextLayout::BreakEvenly(float limit, bool isCentred) {
  BreakLines(limit);
  const size_t count = lines.size();
  if (!isCentred || count < 2 || count > 6 || hasSplitWord || limit >= anyWidth) return;
  float wide = 0, sum = 0;
  for (const Line& line : lines) wide = std::max(wide, line.width), sum += line.width;
  float narrow = sum / float(count);
  for (int i = 0; i < 6 && wide - narrow > 0.2f; ++i) {
    const float middle = (narrow + wide) / 2;
    BreakLines(middle);
    (lines.size() == count && !hasSplitWord ? wide : narrow) = middle;
  }
  BreakLines(wide * slack);
}

Vector2 TextLayout::LinesSize(float lineSpacing) const {
  Vector2 size;
  for (const Line& line : lines) {
    const bool isFirst = &line == &lines.front();
    size.x = std::max(size.x, line.width);
    size.y += line.size * font->LineHeight() * (isFirst ? 1 : lineSpacing);
  }
  return size;
}

Vector2 TextLayout::Measure(const TextSettings& settings, float maxWidth) {
  const bool isWrapped = settings.isWrapped && maxWidth > 0;
  BreakEvenly(isWrapped ? maxWidth / settings.fontSize * slack : anyWidth, settings.across == 0.5f);
  return LinesSize(settings.lineSpacing) * settings.fontSize;
}

// ---------------------------------------------------------------- places

void TextLayout::FindSize(const TextSettings& settings, const Rect& in) {
  const bool isWrapped = settings.isWrapped && in.width > 0;
  const auto limit = [&](float size) { return isWrapped ? in.width / size * slack : anyWidth; };
  const auto fits = [&](float size) {
    BreakLines(limit(size));
    const Vector2 needed = LinesSize(settings.lineSpacing) * size;
    return !hasSplitWord && needed.x <= in.width * slack && needed.y <= in.height * slack;
  };
  float size = settings.fontSize;
  if (settings.smallestSize > 0 && settings.smallestSize < size && !fits(size)) {
    float large = size;
    size = settings.smallestSize;
    for (int i = 0; i < 7; ++i) {
      const float middle = (size + large) / 2;
      (fits(middle) ? size : large) = middle;
    }
  }
  shrunk = size / settings.fontSize;
  BreakEvenly(limit(size), settings.across == 0.5f);
}

void TextLayout::Place(const TextSettings& settings, const Rect& in) {
  rect = in;
  isPlaced = true;
  glyphs.clear(), strikes.clear(), links.clear();
  FindSize(settings, in);
  lineCount = int(lines.size());
  const float size = settings.fontSize * shrunk;
  const Vector2 needed = LinesSize(settings.lineSpacing) * size;
  bounds = {in.x + (in.width - needed.x) * settings.across,
            in.y + (in.height - needed.y) * (1 - settings.down), needed.x, needed.y};
  float top = bounds.Top();
  for (const Line& line : lines) {
    const float height = line.size * font->LineHeight() * size;
    const float spaced = &line == &lines.front() ? height : height * settings.lineSpacing;
    top -= spaced;
    PlaceLine(line, size, in.x + (in.width - line.width * size) * settings.across, top + height / 2,
              settings.isStruck);
  }
}

void TextLayout::PlaceLine(const Line& line, float size, float left, float middle, bool isStruck) {
  const float capitals = font->CapitalHeight() * size;
  const float baseLine = middle - capitals * line.size / 2;
  const float lineHeight = font->LineHeight() * line.size * size;
  // A run goes on as long as the style does.
  const auto extend = [&](std::vector<Run>& runs, const Unit& unit, float from, float to, float y,
                          float height) {
    const bool goesOn = !runs.empty() && runs.back().style == unit.style && runs.back().box.y == y &&
                        runs.back().box.height == height;
    if (!goesOn) runs.push_back({{from, y, 0, height}, unit.style, 0});
    runs.back().box.width = to - runs.back().box.x;
    runs.back().lastGlyph = int(glyphs.size());
  };

  float x = left;
  for (int i = line.first; i < line.end; ++i) {
    const Unit& unit = units[size_t(i)];
    if (i > line.first) x += unit.kerning * size;
    const float em = unit.size * size, end = x + unit.advance * size;
    Rect box;
    if (unit.icon >= 0) {
      const float height = capitals * unit.size * iconHeight, margin = iconMargin * em;
      box = {x + margin, baseLine + (capitals * unit.size - height) / 2, end - x - 2 * margin, height};
    } else if (unit.letter && unit.letter->box.width > 0) {
      const Rect& own = unit.letter->box;
      box = {x + own.x * em, baseLine + own.y * em, own.width * em, own.height * em};
    }
    if (box.width > 0)
      glyphs.push_back(
          {unit.letter,
           unit.icon,
           unit.style,
           {{box.x, box.y}, {box.x, box.Top()}, {box.Right(), box.Top()}, {box.Right(), box.y}}});
    const bool isInsideLine = end <= left + line.width * size * slack;  // not one of the spaces at its end
    if (isInsideLine && (isStruck || StyleOf(unit.style).isStruck)) {
      const float thickness = capitals * unit.size * strikeThickness;
      extend(strikes, unit, x, end, baseLine + capitals * unit.size * strikeHeight - thickness / 2,
             thickness);
    }
    if (isInsideLine && StyleOf(unit.style).link >= 0)
      extend(links, unit, x, end, middle - lineHeight / 2, lineHeight);
    x = end;
  }
}
