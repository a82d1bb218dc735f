#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Event.h"
#include "platform/drawing/Graphic.h"
#include "platform/text/FontName.h"

struct TextLayout;  // the placed glyphs
struct TextSettings;

// A text with tags: `<br>`, `<color=#1dd1f7>..</color>`, `<alpha=#80>`, `<size=75%>..</size>`, `<s>..</s>`,
// `<b>..</b>` and icons, `<sprite="card_icon_template" index=29 tint=1>`. Names that come from outside are
// shown with `isPlain`, which shows tags as they are.
//
// It is laid out at once when it is measured, at the latest when it is drawn.
class Text : public Graphic {
 public:
  FIELDS(Text, Graphic)
  ENUM(Align, Left, Center, Right)
  ENUM(VerticalAlign, Top, Middle, Bottom)

  const std::string& GetText() const { return text; }
  void SetText(std::string text);
  void SetAlign(Align align);
  void SetStrikeThrough(bool isStruck);
  const std::string& FontFamily() const { return font; }
  void SetFontFamily(std::string family);  // of content/fonts/fonts.xml
  void SetPlain(bool isPlain);

  Vector2 PreferredSize();                // at the object's width
  Vector2 PreferredSize(float maxWidth);  // 0: never wrapped
  int LineCount();
  int GlyphCount();                              // icons count, tags and spaces don't
  Rect Bounds();                                 // of its lines, in the object's own space
  bool UsesFontFamily(std::string_view family);  // whether some letter is drawn with it, own or fallback
  // Letter by letter: only the first glyphs are drawn; -1 shows all.
  int VisibleGlyphs() const { return visibleGlyphs; }
  void SetVisibleGlyphs(int count);

  // Bends the text: called for each glyph with its corners in the text's own space, lower left, upper left,
  // upper right, lower right, whenever the text has been laid out.
  using BendGlyph = std::function<void(int glyph, Vector2 (&corners)[4])>;
  void SetBend(BendGlyph bend);

  Event<> onTextChanged;
  static Event<Ref<Text>> onAnyTextChanged;

  Text();
  ~Text() override;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;
  void Draw(Renderer& renderer) override;

 private:
  TextLayout& Measured();  // its letters are known
  TextLayout& Placed();    // its letters have their places
  TextSettings Settings() const;
  void Show(std::string text);
  void NeedsLayout(bool alsoMeasuring);

  FIELD(std::string, text);
  FIELD(FontName, font);
  FIELD(std::string, term);  // set in content: the localised text it shows until another one is set
  FIELD(float, fontSize = 36, lineSpacing = 1, smallestSize = 0);  // with smallestSize it shrinks to fit
  FIELD(Align, align) = Align::Center;
  FIELD(VerticalAlign, verticalAlign) = VerticalAlign::Middle;
  FIELD(bool, isWrapped = true, isStruck = false, isPlain = false);
  FIELD(Color, outlineColor){0, 0, 0, 1};
  FIELD(float, outlineWidth) = 0;
  FIELD(bool, keepsOutline) = false;  // around faint letters: they can still be read, and look switched off
  int visibleGlyphs = -1;
  BendGlyph bend;
  std::unique_ptr<TextLayout> layout;
};

// Shows a text letter by letter.
Co CoRevealText(Ref<Text> text, float glyphsPerSecond);
