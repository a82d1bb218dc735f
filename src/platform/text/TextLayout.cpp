/*
 * Turns tagged text into lines and glyph corners. Reading makes a unit of each letter, icon and
 * line end, sized in parts of the font size, and rates the break before it, so that lines can be
 * tried at several sizes without reading again. Measuring and placing both need that reading
 * first, and both fill the same `lines` anew, so neither can count on what the other left there.
 * Placing may first look for a smaller size, then sets glyphs and strikes line by line from the
 * top.
 */
#include "platform/text/TextLayout.h"

#include <algorithm>

#include "platform/text/Fonts.h"

namespace {

constexpr float anyWidth = 1e9f;
constexpr float slack = 1.0005f;     // a text fits into the size that was measured for it
constexpr float longEnough = 0.72f;  // a line that ends at a good place, of the longest possible one
constexpr float iconHeight = 1.3f;   // of the capitals'
constexpr float iconMargin = 0.1f;   // on both sides, of the font size
constexpr float strikeHeight = 0.45f, strikeThickness = 0.14f;  // of the capitals'

bool IsAsian(char32_t c) {
  return (c >= 0x2e80 && c < 0xa000) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xfff0) ||
         c >= 0x20000;
}

bool IsDigit(char32_t c) { return (c >= '0' && c <= '9') || c == '+'; }
bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30a0; }
bool IsKatakana(char32_t c) { return c >= 0x30a0 && c < 0x3100; }  // with the long stroke
bool IsHan(char32_t c) { return IsAsian(c) && c >= 0x3400 && c < 0xff00; }
bool IsOneOf(char32_t c, std::u32string_view all) { return all.find(c) != all.npos; }

// Japanese and Chinese write no spaces: no line begins with a full stop or a small kana, and none ends with
// an opening bracket. In between it may end anywhere, but words should stay whole. A Japanese one begins
// where kana end; a Chinese one can't be told, but for what begins or ends a phrase.
TextBreak BreakBetweenAsian(char32_t last, char32_t next, bool isJapanese) {
  constexpr std::u32string_view notFirst =
      U"、。，．・：；？！）」』】〕〉》’”…ー々%％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.!?:;)/";
  constexpr std::u32string_view notLast = U"（「『【〔〈《‘“(/";
  using enum TextBreak;
  if (IsOneOf(next, notFirst) || IsOneOf(last, notLast)) return Never;
  if (IsOneOf(last, U"、。，・：；？！…）」』”") || IsOneOf(next, U"（「『“")) return Good;
  if (IsDigit(last) || (last == U'到' && IsDigit(next))) return Never;
  if (!isJapanese) return IsOneOf(last, U"的") || IsOneOf(next, U"并和或把每使") ? Good : Poor;
  // A katakana word keeps the particle behind it: nothing parts カードを. Before Han or a digit a poor
  // break is left. In 敵に攻撃 the good place is before 攻, where the hiragana end.
  if (IsKatakana(last) && !IsHan(next) && !IsDigit(next)) return Never;
  return IsHiragana(last) && !IsHiragana(next) ? Good : Poor;
}

}  // namespace

// A number stays with the word that it counts: "heals 3", "3 damage", "3 de daño".
TextBreak TextLayout::BreakBefore(size_t index, bool isJapanese) const {
  using enum TextBreak;
  const char32_t last = units[index - 1].code, next = units[index].code;
  if (next == ' ') return Never;
  if (last != ' ') {
    if (last == 0x200b) return Good;
    return IsAsian(last) || IsAsian(next) ? BreakBetweenAsian(last, next, isJapanese) : Never;
  }
  const auto at = [&](size_t i) { return i < units.size() ? units[i].code : U' '; };
  if (index >= 2 && IsDigit(at(index - 2))) return Poor;
  const bool isAfterOf = index >= 5 && at(index - 2) == 'e' && at(index - 3) == 'd' && at(index - 4) == ' ';
  // For "3 de daño" the break before "daño" has index 5: the e, d and space are at 3, 2 and 1, the
  // digit at 0.
  if (isAfterOf && IsDigit(at(index - 5))) return Poor;
  size_t end = index;
  while (IsDigit(at(end))) ++end;
  // In "deals 3 damage" a space follows the 3, so the line may well end before it, and the poor
  // break is the one behind it. In "heals 3." the full stop makes the break before the 3 poor.
  return end > index && at(end) != ' ' ? Poor : Good;
}

void TextLayout::Read(std::string_view text, bool isPlain, Font& with, float fontSize) {
  font = &with;
  tagged.Read(text, isPlain, fontSize);
  units.clear();
  const FontLetter* last = nullptr;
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
      if (letter.code == ' ') unit.advance += font->WordSpacing() * style.size;
      if (last) unit.kerning = Font::Kerning(*last, *unit.letter) * style.size;
    }
    // Null after an icon or a line end, so no kerning reaches across them.
    last = unit.letter;
    units.push_back(unit);
  }
  // One kana anywhere makes the whole text Japanese, which is why the breaks wait until all units
  // are there.
  const bool isJapanese = std::any_of(units.begin(), units.end(), [](const Unit& unit) {
    return IsHiragana(unit.code) || IsKatakana(unit.code);
  });
  for (size_t i = 1; i < units.size(); ++i) units[i].breakBefore = BreakBefore(i, isJapanese);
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
    int nextFirst = -1;
    struct {
      int at = -1;
      float width = 0;
    } good, poor;
    float x = 0;
    int i = first;
    for (; i < count && units[size_t(i)].code != '\n' && nextFirst < 0; ++i) {
      const Unit& unit = units[size_t(i)];
      // A good place replaces the poor one too, so `poor` lies at `good` or behind it. While the
      // line has no width no place is taken, or an empty line could come out.
      if (line.width > 0 && unit.breakBefore == TextBreak::Good) good = poor = {i, line.width};
      if (line.width > 0 && unit.breakBefore == TextBreak::Poor) poor = {i, line.width};
      x += (i > first ? unit.kerning : 0) + unit.advance;
      if (unit.code == ' ') continue;  // hangs over the line's end
      // The first unit is taken however wide it is, so the loop gets on even when nothing fits.
      if (x > limit && i > first) {
        // With a poor place at width 10, a good one at 8 wins, as it is over 7.2; one at 7 would
        // leave the line too short. With neither, the word is split right before this unit.
        const auto& chance = good.width > poor.width * longEnough ? good : poor;
        hasSplitWord |= chance.at < 0;
        nextFirst = chance.at < 0 ? i : chance.at;
        if (chance.at >= 0) line.width = chance.width;
      } else {
        line.width = x;
      }
    }
    // After a break `i` has gone one too far, so it tells the end only where a line end or the
    // text's end stopped the loop.
    const bool endsItself = nextFirst < 0;
    line.end = endsItself ? i : nextFirst;
    // An empty line gets its height from the size of its own line end.
    for (int k = first; k < std::max(line.end, first + 1); ++k)
      line.size = std::max(line.size, units[size_t(k)].size);
    lines.push_back(line);
    first = endsItself ? i + 1 : nextFirst;
  }
}

// Centred texts look best with lines of about the same length: takes the narrowest width that needs no
// further line. Others only give the last line some company, should it be a single short word.
void TextLayout::BreakEvenly(float limit, bool isCentred) {
  BreakLines(limit);
  const size_t count = lines.size();
  if (count < 2 || count > 6 || hasSplitWord || limit >= anyWidth) return;
  float wide = 0, sum = 0;
  for (const Line& line : lines) wide = std::max(wide, line.width), sum += line.width;
  const auto isAsShort = [&](float width) {
    BreakLines(width * slack);
    return lines.size() == count && !hasSplitWord;
  };
  if (isCentred) {
    // Halves the range between the average and the widest line: lines of 10 and 4 start with 7 and
    // 10 and try 8.5 first. `wide` holds the narrowest width that has worked so far.
    float narrow = sum / float(count);
    for (int i = 0; i < 6 && wide - narrow > 0.2f; ++i) {
      const float middle = (narrow + wide) / 2;
      (isAsShort(middle) ? wide : narrow) = middle;
    }
  } else {
    constexpr float lonely = 0.3f, narrowest = 0.8f;
    for (float part = 1; part > narrowest; part -= 0.04f)
      if (isAsShort(wide * part) && lines.back().width > wide * lonely) return;
  }
  // The last try may have failed and left its lines behind, so they are broken once more at the
  // width to keep.
  isAsShort(wide);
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
  // A width of 360 at font size 36 becomes a limit of 10, plus the slack. Shrinking plays no part
  // here: what is measured is the text at its full font size.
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
    // `size` fits or is the smallest allowed, `large` doesn't fit. Seven halvings between 18 and
    // 36 leave a gap of about 0.14.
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
  glyphs.clear(), strikes.clear();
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
    // `top` is now the lower edge of this line; extra spacing has gone above it.
    top -= spaced;
    PlaceLine(line, size, in.x + (in.width - line.width * size) * settings.across, top + height / 2,
              settings.isStruck);
  }
}

void TextLayout::PlaceLine(const Line& line, float size, float left, float middle, bool isStruck) {
  const float capitals = font->CapitalHeight() * size;
  const float baseLine = middle - capitals * line.size / 2;
  // A strike goes on as long as the style does.
  const auto strike = [&](const Unit& unit, float from, float to, float y, float height) {
    const bool goesOn = !strikes.empty() && strikes.back().style == unit.style && strikes.back().box.y == y &&
                        strikes.back().box.height == height;
    if (!goesOn) strikes.push_back({{from, y, 0, height}, unit.style, 0});
    strikes.back().box.width = to - strikes.back().box.x;
    // The glyph itself has been added before, so this is a count: 5 once the fifth is in. A space
    // leaves it as it was.
    strikes.back().lastGlyph = int(glyphs.size());
  };

  float x = left;
  for (int i = line.first; i < line.end; ++i) {
    const Unit& unit = units[size_t(i)];
    // As in BreakLines, the first unit of a line has no kerning, or the places would not match the
    // measured width.
    if (i > line.first) x += unit.kerning * size;
    const float em = unit.size * size, end = x + unit.advance * size;
    Rect box;
    if (unit.icon >= 0) {
      const float height = capitals * unit.size * iconHeight, margin = iconMargin * em;
      // With capitals 20 high an icon is 26 high and begins 3 below the base line, so both share
      // their middle.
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
      strike(unit, x, end, baseLine + capitals * unit.size * strikeHeight - thickness / 2, thickness);
    }
    x = end;
  }
}
