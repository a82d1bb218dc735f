/*
 * Holds a text with its settings, lays it out when the result is needed and paints it. Changes
 * only mark the layout as out of date: isRead stands for the letters themselves, isPlaced for
 * where they are. Draw and the questions about lines, glyphs and bounds go through Placed, which
 * builds on Measured, so several changes in a row cost one layout. Painter then draws the outlines
 * and the letters over them, and has a glyph's picture made only if the renderer lacks it.
 */
#include "platform/text/Text.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"
#include "platform/drawing/Renderer.h"
#include "platform/text/DistanceField.h"
#include "platform/text/Fonts.h"
#include "platform/text/Localization.h"
#include "platform/text/TextLayout.h"

DESCRIBE(Text)

Event<Ref<Text>> Text::onAnyTextChanged;

Text::Text() : layout(std::make_unique<TextLayout>()) {}
Text::~Text() = default;

// ---------------------------------------------------------------- what it shows

void Text::OnCreated() {
  if (term.empty()) return;
  Show(Localization::Get(term));
  // Looks the term up again at each change of language, until SetText or OnDestroyed leaves the
  // event.
  Localization::onLanguageChanged.Join(this, [this] { Show(Localization::Get(term)); });
}

void Text::OnDestroyed() {
  if (!term.empty()) Localization::onLanguageChanged.Leave(this);
}

void Text::SetText(std::string to) {
  // A text set by hand ends the tie to the term; otherwise the next change of language would
  // overwrite it.
  if (!term.empty()) {
    Localization::onLanguageChanged.Leave(this);
    term.clear();
  }
  Show(std::move(to));
}

void Text::Show(std::string to) {
  if (to == text) return;
  text = std::move(to);
  // Comes before the events, so that a listener who asks for the size gets that of the new text.
  NeedsLayout(true);
  onTextChanged.Raise();
  if (onAnyTextChanged.HasListeners()) onAnyTextChanged.Raise(this);
}

void Text::NeedsLayout(bool alsoMeasuring) {
  // Places depend on the letters, so they are void in both cases. The text is read anew only when
  // its letters may change, not for a new alignment.
  layout->isPlaced = false;
  if (alsoMeasuring) layout->isRead = false;
  NeedsDrawing();
}

void Text::SetFontFamily(std::string family) {
  if (family == font) return;
  font = std::move(family);
  NeedsLayout(true);
}

void Text::SetAlign(Align to) {
  align = to;
  NeedsLayout(false);
}

void Text::SetStrikeThrough(bool to) {
  if (to == isStruck) return;
  isStruck = to;
  NeedsLayout(false);
}

void Text::SetPlain(bool to) {
  if (to == isPlain) return;
  isPlain = to;
  NeedsLayout(true);
}

void Text::SetVisibleGlyphs(int count) {
  if (count == visibleGlyphs) return;
  // All glyphs stay laid out and only fewer are drawn, so that nothing moves while a text is
  // revealed.
  visibleGlyphs = count;
  NeedsDrawing();
}

void Text::SetBend(BendGlyph to) {
  bend = std::move(to);
  // Placed bends the corners where they are, so another bend needs them placed afresh.
  NeedsLayout(false);
}

// ---------------------------------------------------------------- layout

TextSettings Text::Settings() const {
  constexpr float smallest = 0.1f;  // also while it shrinks to nothing
  // Halving turns the enums' 0, 1 and 2 into shares of the free room: 0, 0.5 and 1.
  return {std::max(fontSize, smallest), smallestSize, lineSpacing, float(align) / 2,
          float(verticalAlign) / 2,     isWrapped,    isStruck};
}

TextLayout& Text::Measured() {
  if (!layout->isRead) layout->Read(text, isPlain, Font::Get(font), Settings().fontSize);
  return *layout;
}

TextLayout& Text::Placed() {
  const Rect rect = object->LocalRect();
  // The rectangle is compared too, because the object can be resized without a call to this class.
  if (layout->isPlaced && layout->rect == rect) return *layout;
  Measured().Place(Settings(), rect);
  if (bend)
    for (size_t i = 0; i < layout->glyphs.size(); ++i) bend(int(i), layout->glyphs[i].corners);
  return *layout;
}

Vector2 Text::PreferredSize() { return PreferredSize(object->Size().x); }
Vector2 Text::PreferredSize(float maxWidth) { return Measured().Measure(Settings(), maxWidth); }
int Text::LineCount() { return Placed().lineCount; }
int Text::GlyphCount() { return int(Placed().glyphs.size()); }
Rect Text::Bounds() { return Placed().bounds; }

bool Text::UsesFontFamily(std::string_view family) {
  const Font& asked = Font::Get(family);
  // Only letters from the family's own files count, not those its fallbacks lent. Icons have no
  // letter and are passed over.
  const auto& glyphs = Placed().glyphs;
  return std::any_of(glyphs.begin(), glyphs.end(), [&](const TextLayout::Glyph& glyph) {
    return glyph.letter && asked.Has(*glyph.letter);
  });
}

// ---------------------------------------------------------------- drawing

namespace {

// Draws a text's glyphs twice when they have an outline: first all outlines, so that none lies on the
// letter before it. That of a strike, too, lies below the letters, which can still be read then.
class Painter {
 public:
  // Keeps references, so it must not outlive the call that draws, nor may the text be laid out
  // anew meanwhile.
  Painter(Renderer& renderer, const SceneObject& object, const TextLayout& layout, int count)
      : renderer(renderer), toWorld(object.ToWorld()), layout(layout), count(count) {}

  Color textColor, outlineColor;
  float outline = 0, fontSize = 0;  // in canvas units
  bool keepsOutline = false;

  void Paint() const {
    for (const bool isOutline : {true, false}) {
      if (isOutline && outline <= 0) continue;
      PaintGlyphs(isOutline);
      // A strike waits until the revealed count has reached its last glyph, rather than running
      // ahead of the letters.
      for (const TextLayout::Strike& strike : layout.strikes)
        if (strike.lastGlyph <= count) PaintStrike(strike, isOutline);
    }
  }

 private:
  struct Corners {
    Vector3 at[4];
  };
  Corners InWorld(const Vector2 (&corners)[4], Vector2 moved = {}) const {
    Corners result;
    // The shift is added before the matrix, so outlines turn and scale with the text.
    for (int i = 0; i < 4; ++i) result.at[i] = toWorld.Apply(corners[i] + moved);
    return result;
  }

  void PaintGlyphs(bool isOutline) const {
    for (int i = 0; i < count; ++i) {
      const TextLayout::Glyph& glyph = layout.glyphs[size_t(i)];
      if (glyph.letter)
        PaintLetter(glyph, isOutline);
      else
        PaintIcon(glyph, isOutline);
    }
  }

  float AlphaOf(const TaggedText::Style& style) const {
    // The factors multiply: a style of 0.5 in a text of 0.8 with a colour of 0.5 gives 0.2.
    return style.alpha * textColor.a * (style.hasColor ? style.color.a : 1);
  }
  // A kept outline would darken the faint letter that lies on it: it only runs around.
  bool IsHollow(const TaggedText::Style& style) const { return keepsOutline && AlphaOf(style) < 1; }

  Color ColorOf(const TaggedText::Style& style, bool isOutline) const {
    const float alpha = AlphaOf(style);
    if (!isOutline) return (style.hasColor ? style.color : textColor).WithAlpha(alpha);
    constexpr float faint = 0.2f;  // only below this a kept outline fades, too
    // A kept outline stays full down to an alpha of 0.2 and then fades: at 0.1 it has half its
    // strength. One that isn't kept fades along with its letter.
    return outlineColor.WithAlpha(outlineColor.a * (keepsOutline ? std::min(1.0f, alpha / faint) : alpha));
  }

  void PaintLetter(const TextLayout::Glyph& glyph, bool isOutline) const {
    constexpr float largeFrom = 80;
    const TaggedText::Style& style = layout.StyleOf(glyph.style);
    // The size that is really shown decides: 100 shrunk to 0.7 is 70 and takes the small picture,
    // while a style of 1.2 makes it 84 and large.
    const bool isLarge = fontSize * layout.shrunk * style.size >= largeFrom;
    const uint64_t key = Font::Key(*glyph.letter, isLarge);
    if (!renderer.HasGlyph(key)) {
      const Font::Picture picture = Font::Draw(*glyph.letter, isLarge);
      renderer.AddGlyph(key, {picture.width, picture.height, picture.pixels.data(), picture.spread});
    }
    const Color color = ColorOf(style, isOutline);
    if (!isOutline) return renderer.DrawGlyph(key, InWorld(glyph.corners).at, {color, color, 0, 0});
    // Farther out the letter's picture knows nothing of it: copies, moved around, make the rest.
    constexpr float farthest = 0.1f;  // of the letter's size
    // A tenth of the size is 6.4 pixels in a small picture and 12.8 in a large one, within their
    // spreads of 8 and 16. At size 60 an outline of 9 gets 6 from the picture and 3 from moved
    // copies.
    const float size = fontSize * style.size, around = std::min(outline, farthest * size);
    // From canvas units to pixels of the picture: 3 at size 60 is 3 / 60 * 64 = 3.2. Letters and
    // outline shrink alike, so `shrunk` cancels out here; DrawAround applies it to its shifts.
    const float pixels = around / size * Font::PixelsPerEm(isLarge);
    DrawAround(outline - around, [&](Vector2 moved) {
      renderer.DrawGlyph(key, InWorld(glyph.corners, moved).at, {color, color, pixels, 0, IsHollow(style)});
    });
  }

  template <class Draw>
  void DrawAround(float away, const Draw& draw) const {
    // If the picture covers the whole outline, one draw in place is enough; otherwise eight go
    // around in steps of 45 degrees.
    if (away <= 0) return draw(Vector2());
    constexpr int copies = 8;
    for (int i = 0; i < copies; ++i) {
      const float angle = float(i) * 6.2831853f / copies;
      draw(Vector2(std::cos(angle), std::sin(angle)) * (away * layout.shrunk));
    }
  }

  void PaintIcon(const TextLayout::Glyph& glyph, bool isOutline) const {
    const TaggedText::Icon& icon = layout.tagged.icons[size_t(glyph.icon)];
    if (!icon.sprite) return;
    const TaggedText::Style& style = layout.StyleOf(glyph.style);
    Color color = ColorOf(style, isOutline);
    if (!isOutline) {
      // An icon with colours of its own takes only the alpha from the text.
      if (!icon.isTinted) color = Color().WithAlpha(color.a);
      return renderer.DrawQuad(InWorld(glyph.corners).at, icon.sprite, color);
    }
    // Shifted copies would also fill the middle, which shows through a faint icon, so a hollow
    // outline needs a distance field.
    if (IsHollow(style)) return PaintRim(glyph, *Pictures::Find(icon.sprite.Path()), color);
    DrawAround(outline, [&](Vector2 moved) {
      renderer.DrawQuad(InWorld(glyph.corners, moved).at, icon.sprite, color);
    });
  }

  // An icon's outline alone, drawn as a letter's.
  void PaintRim(const TextLayout::Glyph& glyph, const Picture& picture, const Color& color) const {
    constexpr int margin = 16;  // pixels
    // The index serves as the key, so a picture without one has no rim.
    if (picture.index < 0) return;
    const int width = picture.width + 2 * margin, height = picture.height + 2 * margin;
    const auto key = uint64_t(picture.index);  // below all letters' keys
    if (!renderer.HasGlyph(key)) {
      const auto edges = EdgesOf(Pictures::Pack().Unpack(picture), picture.width, picture.height, margin);
      // The spread equals the margin, so the field runs out just at the picture's border.
      const auto pixels = DrawDistanceField(edges, width, height, margin);
      renderer.AddGlyph(key, {width, height, pixels.data(), margin});
    }
    // The glyph's corners span the whole picture with its empty borders, while only the part
    // within them is stored. With 5 + 90 + 5 pixels on a width of 50, `right` is 0.5 units for
    // each pixel.
    const Vector2 size(float(picture.emptyLeft + picture.width + picture.emptyRight),
                       float(picture.emptyBottom + picture.height + picture.emptyTop));
    const Vector2 corner = glyph.corners[0], right = (glyph.corners[3] - corner) / size.x,
                  up = (glyph.corners[1] - corner) / size.y;
    const auto at = [&](int x, int y) { return corner + right * float(x) + up * float(y); };
    // The field starts `margin` pixels outside the stored part: with 5 empty pixels on the left, x
    // is -11.
    const int x = picture.emptyLeft - margin, y = picture.emptyBottom - margin;
    const Vector2 corners[4] = {at(x, y), at(x, y + height), at(x + width, y + height), at(x + width, y)};
    // An outline of 3 at 0.5 units per pixel is 6 pixels. The limit of 14 keeps it 2 pixels short
    // of where the field ends.
    const float pixels = std::min(outline * layout.shrunk / right.Length(), margin - 2.0f);
    renderer.DrawGlyph(key, InWorld(corners).at, {color, color, pixels, 0, true});
  }

  // In a colour of its own: in the letters' it would make an 8 of a 0.
  void PaintStrike(const TextLayout::Strike& strike, bool isOutline) const {
    constexpr Color red{0.84f, 0.13f, 0.1f};
    const float more = isOutline ? outline * layout.shrunk / 2 : 0;
    // It juts out on both sides: within the width of a single 1 it would look like a part of it.
    const float across = more + strike.box.height * 1.5f;
    const float left = strike.box.x - across, right = strike.box.Right() + across;
    const float bottom = strike.box.y - more, top = strike.box.Top() + more;
    // The corners go from the lower left up and around, in the order that InWorld and the glyphs
    // use.
    const Vector2 corners[4] = {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
    const Color color = ColorOf(layout.StyleOf(strike.style), isOutline);
    renderer.DrawQuad(InWorld(corners).at, {}, isOutline ? color : red.WithAlpha(color.a));
  }

  Renderer& renderer;
  const Matrix& toWorld;
  const TextLayout& layout;
  const int count;
};

}  // namespace

void Text::Draw(Renderer& renderer) {
  // The text's alpha is a factor in icons, strikes and outlines too, even kept ones, so at 0
  // nothing would show.
  if (text.empty() || color.a <= 0) return;
  const TextLayout& placed = Placed();
  const int all = int(placed.glyphs.size());
  // A negative count means all glyphs; one beyond the end is cut, as Painter uses it as an index
  // limit.
  Painter painter(renderer, *object, placed, visibleGlyphs < 0 ? all : std::min(all, visibleGlyphs));
  painter.textColor = color;
  painter.outlineColor = outlineColor;
  painter.outline = outlineWidth;
  painter.keepsOutline = keepsOutline;
  // Taken from Settings, which keeps it at 0.1 or more, because PaintLetter divides by it.
  painter.fontSize = Settings().fontSize;
  painter.Paint();
}

// ---------------------------------------------------------------- letter by letter

Co CoRevealText(Ref<Text> text, float glyphsPerSecond) {
  text->SetVisibleGlyphs(0);
  // The count is asked for each frame, since the text may change while it is being revealed.
  for (float shown = 0; text && int(shown) < text->GlyphCount();) {
    co_await NextFrame();
    // The text may have been destroyed during the wait.
    if (!text) co_return;
    // Fractions add up: 30 glyphs a second at 60 frames is 0.5 a frame, so a new one shows every
    // second frame.
    shown += Clock::FrameTime() * glyphsPerSecond;
    text->SetVisibleGlyphs(int(shown));
  }
  // Back to showing all, so that a longer text set later isn't cut off at the old count.
  if (text) text->SetVisibleGlyphs(-1);
}
