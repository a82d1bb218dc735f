/*
 * Checks text from bytes to pixels: reading tags and UTF-8, finding letters in the fonts, breaking
 * lines, shrinking, revealing, and drawing a distance field. Most tests make a Text through the
 * fixture and ask it for lines, glyphs or bounds, and these questions set off the layout. To see
 * where glyphs lie, some install a bend function that records the corners and leaves them alone.
 * It runs during the layout, so its results are there only after such a question.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "platform/base/Utf8.h"
#include "platform/device/Loop.h"
#include "platform/text/DistanceField.h"
#include "platform/text/Fonts.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/text/TextLayout.h"

namespace {

struct TextTest : testing::Test {
  Ref<SceneObject> object;

  void SetUp() override { Loop::StartWithoutScreen(); }
  void TearDown() override { Loop::End(); }

  Ref<Text> Make(std::string shown, Vector2 size = {400, 100}) {
    object = SceneObject::New("text");
    object->SetSize(size);
    const Ref<Text> text = object->Add<Text>();
    text->SetText(std::move(shown));
    return text;
  }
  // Writes through an untyped pointer, so T must be exactly the type of the field: 12.0f and not
  // 12, a std::string and not a literal. The name has to exist.
  template <class T>
  void SetField(Ref<Text> text, const char* name, T value) {  // as content does
    *static_cast<T*>(Text::StaticFields().Find(name)->In(text.Get())) = value;
  }
};

TEST(TaggedText, KnowsItsTagsAndLeavesOutOthers) {
  // Unknown tags vanish, but an empty pair of angle brackets and a lone opening one stay as text.
  // Closing tags without an opening one and empty sizes are passed over. A UTF-8 sequence that is
  // cut off gives one U+FFFD, not one for each of its bytes.
  const std::pair<const char*, std::u32string> cases[] = {
      {"one<br>two", U"one\ntwo"},
      {"a < b, <3, <b and 5", U"a < b, <3, <b and 5"},
      {"<unknown a=1>x</unknown><>", U"x<>"},
      {"<color=white>w</color></color></size><size=>s<size=0>", U"ws"},
      {"\xff"
       "a\xe3\x81"
       "b\xf0\x9f",
       U"\xfffd\x61\xfffd\x62\xfffd"},
      {"\xc0\xaf\xed\xa0\x80", U"\xfffd\xfffd\xfffd"},
      {"", U""},
  };
  for (const auto& [from, letters] : cases) {
    TaggedText text;
    text.Read(from, false, 40);
    std::u32string read;
    for (const auto& letter : text.letters) read += letter.code;
    EXPECT_EQ(read, letters) << from;
  }
}

TEST(TaggedText, StylesHoldUntilTheirEnd) {
  TaggedText text;
  text.Read(
      "<color=#e8c780><alpha=#55>a<color=#FF0000>b</color>c<alpha=#FF></color>d"
      "<size=75%>e<size=20>f</size>g</size>h<s>i</s><b>j</b>k",
      false, 40);
  const auto style = [&](char32_t letter) {
    for (const auto& at : text.letters)
      if (at.code == letter) return text.styles[at.style];
    throw std::runtime_error("no such letter");
  };
  const Color gold = Color::FromHex("#e8c780");
  EXPECT_EQ(style('a').color, gold);
  // Hexadecimal 55 is 85, and 85 of 255 is a third.
  EXPECT_NEAR(style('a').alpha, 1 / 3.0f, 0.001f);
  EXPECT_EQ(style('b').color, Color::FromHex("#FF0000"));
  // Closing the inner colour brings back the outer one, not the default.
  EXPECT_EQ(style('c').color, gold);
  EXPECT_FALSE(style('d').hasColor);
  EXPECT_EQ(style('d').alpha, 1);
  // Sizes are fractions of the 40 given to Read: 20 is 0.5, whatever the 75% around it says, and
  // after its end 0.75 holds again.
  const std::pair<char32_t, float> sizes[] = {{'d', 1}, {'e', 0.75f}, {'f', 0.5f}, {'g', 0.75f}, {'h', 1}};
  for (const auto& [letter, size] : sizes) EXPECT_EQ(style(letter).size, size) << char(letter);
  EXPECT_TRUE(style('i').isStruck && style('j').isBold && !style('k').isBold);
}

TEST(Font, EveryFamilyHasTheLettersOfAllLanguages) {
  std::string all = "AZaz09/?!%äöüßÄÖÜñ¿¡áéíóúãõçêЯяЁёЩщжあんアンー。「」勝負酒場龍这张卡牌赢";
  for (const std::string& language : Localization::Languages()) {
    Localization::SetLanguage(language);
    for (const std::string& term : Localization::Terms()) all += Localization::Get(term);
  }
  Localization::SetLanguage("English");
  std::set<char32_t> letters;
  for (std::string_view rest = all; !rest.empty();) letters.insert(TakeLetter(rest));
  letters.erase('\n');
  for (const char* family : {"", "heavy", "title"}) {
    // Find answers with a substitute where a letter is missing, so the code it returns has to be
    // compared. The last check shows that the substitute is a question mark.
    for (const char32_t letter : letters)
      EXPECT_EQ(Font::Get(family).Find(letter).code, letter) << family << " " << uint32_t(letter);
    EXPECT_EQ(Font::Get(family).Find(0x10fffd).code, U'?');
  }
}

TEST_F(TextTest, BreaksAtSpacesAndBetweenJapaneseCharacters) {
  struct Case {
    const char* text;
    float width;
    int lines;
  };
  // Width 0 sets no limit. A break at the very end opens no line of its own, so the third text has
  // 4 lines, one of them empty.
  const Case cases[] = {
      {"Deal three damage to a monster", 0, 1},
      {"Deal three damage to a monster", 300, 2},
      {"Deal<br>three<br><br>damage<br>", 300, 4},
      {"Donaudampfschifffahrt", 150, 3},  // has no space: broken where it must be
      {"冒険者は酒場でカードを引く", 260, 2},
      {"", 300, 0},
  };
  for (const Case& c : cases) {
    const auto text = Make(c.text, {c.width, 400});
    EXPECT_EQ(text->LineCount(), c.lines) << c.text;
    const Vector2 size = text->PreferredSize();
    if (c.width > 0) EXPECT_LE(size.x, c.width + 0.5f) << c.text;
    // An object as large as the text asked for shows the same lines.
    object->SetSize(size);
    EXPECT_EQ(text->LineCount(), c.lines) << c.text;
  }
}

TEST_F(TextTest, NoLineBeginsWithAFullStop) {
  const std::string shown = "勝利とは生き延びることだ。";
  for (float width = 75; width < 460; width += 9) {
    const auto text = Make(shown, {width, 900});
    std::vector<float> heights;
    text->SetBend([&](int, Vector2(&corners)[4]) { heights.push_back((corners[0].y + corners[1].y) / 2); });
    // Sets off the layout and with it the bend, which fills the heights. The last two of the 13
    // glyphs are the full stop and the character before it.
    const int count = text->GlyphCount();
    ASSERT_EQ(count, 13);
    EXPECT_LT(std::abs(heights[12] - heights[11]), 25) << width;  // on the same line
  }
}

// Where a text finds room for its words, they stay whole, and numbers stay with what they count.
TEST_F(TextTest, WhatBelongsTogetherStaysOnOneLine) {
  const struct {
    const char *text, *together;
  } cases[] = {
      {"Heilt 3, gibt 3 Gold, macht 3 Schaden, und das jede Runde", "Heilt3,"},
      {"Heilt 3, gibt 3 Gold, macht 3 Schaden, und das jede Runde", "3Schaden"},
      {"Cura 3, da 3 de oro, hace 3 de daño cada turno", "3deoro"},
      {"レーンの表のモンスターすべてに3ダメージを与える", "モンスター"},
      {"レーンの表のモンスターすべてに3ダメージを与える", "3ダメージ"},
      {"変成数值2到10的药水，并恢复同样多的生命。", "2到10"},
  };
  for (const auto& [shown, together] : cases) {
    // Spaces have no glyphs. Without them an index in letters is also the index of the glyph, so a
    // place found in the string can be looked up in the base lines.
    std::u32string letters, word;
    for (std::string_view rest = shown; !rest.empty();)
      if (const char32_t letter = TakeLetter(rest); letter != ' ') letters += letter;
    for (std::string_view rest = together; !rest.empty();) word += TakeLetter(rest);
    const size_t first = letters.find(word);
    ASSERT_NE(first, letters.npos) << together;
    for (float width = 352; width < 700; width += 11) {
      const auto text = Make(shown, {width, 900});
      std::vector<float> baseLines;
      text->SetBend(
          [&](int, Vector2(&corners)[4]) { baseLines.push_back((corners[0].y + corners[1].y) / 2); });
      ASSERT_EQ(text->GlyphCount(), int(letters.size()));
      for (size_t i = first; i < first + word.size(); ++i)
        EXPECT_LT(std::abs(baseLines[i] - baseLines[first]), 25) << together << " at " << width;
    }
  }
}

TEST_F(TextTest, ShrinksUntilItFits) {
  struct Case {
    Vector2 size;
    bool isWrapped, fits;
  };
  const Case cases[] = {{{200, 60}, true, true},
                        {{200, 30}, false, true},
                        {{600, 200}, true, true},
                        {{30, 20}, true, false}};  // not even at its smallest
  for (const Case& c : cases) {
    const auto text = Make("Schicksalskarten ziehen", c.size);
    SetField(text, "smallestSize", 12.0f);
    SetField(text, "isWrapped", c.isWrapped);
    const Rect bounds = text->Bounds();
    const bool fits = bounds.width <= c.size.x + 0.5f && bounds.height <= c.size.y + 0.5f;
    EXPECT_EQ(fits, c.fits) << c.size.x << " x " << c.size.y;
  }
}

TEST_F(TextTest, CapitalsStandInTheMiddle) {
  const auto text = Make("H");
  // Far outside the tolerance, so the check fails if the bend never runs.
  float middle = 99;
  text->SetBend([&](int, Vector2(&corners)[4]) { middle = (corners[0].y + corners[1].y) / 2; });
  EXPECT_EQ(text->GlyphCount(), 1);
  EXPECT_NEAR(middle, 0, 0.5f);
}

TEST_F(TextTest, IsLaidOutOnlyWhenItsShapeChanges) {
  const auto text = Make("one <color=red>two</color> <sprite=\"nowhere\" index=1 tint=1>3");
  int bent = 0, notices = 0;
  text->onTextChanged.JoinForever([&] { ++notices; });
  text->SetBend([&](int glyph, Vector2(&corners)[4]) {
    ++bent;
    for (Vector2& corner : corners) corner.y += float(glyph);
  });
  EXPECT_EQ(text->GlyphCount(), 8);  // no spaces, but the icon
  EXPECT_EQ(bent, 8);
  // Colour, the number of visible glyphs and an equal text leave the shape alone: the next
  // question must not bend any glyph again, nor may a notice come.
  text->SetColor({1, 0, 0, 0.5f});
  text->SetVisibleGlyphs(3);
  text->SetText(text->GetText());
  EXPECT_EQ(text->GlyphCount(), 8);
  EXPECT_EQ(bent, 8);
  EXPECT_EQ(notices, 0);
  text->SetText("four");
  object->SetPivot({0, 0});
  EXPECT_EQ(text->GlyphCount(), 4);
  // The new text and the new pivot share one layout of 4 glyphs: 8 + 4 = 12.
  EXPECT_EQ(bent, 12);
  EXPECT_EQ(notices, 1);
}

TEST_F(TextTest, FollowsTheLanguageUntilItIsGivenAnotherText) {
  Localization::SetLanguage("English");
  Make("");
  Text* const text = new Text;
  SetField(text, "term", std::string("button.cancel"));
  object->AddComponent(text);
  for (const char* language : {"German", "Russian", "English"}) {
    Localization::SetLanguage(language);
    EXPECT_EQ(text->GetText(), Localization::Get("button.cancel")) << language;
  }
  text->SetText("12");
  Localization::SetLanguage("German");
  EXPECT_EQ(text->GetText(), "12");
}

TEST_F(TextTest, NamesFromOutsideAreShownAsTheyAre) {
  const auto text = Make("<b>Bob</b>");
  EXPECT_EQ(text->GlyphCount(), 3);
  text->SetPlain(true);
  EXPECT_EQ(text->GlyphCount(), 10);
}

TEST_F(TextTest, RevealsLetterByLetterAndTellsItsEnd) {
  const auto text = Make("ten letters");
  // The routine belongs to another object, so destroying the text below doesn't stop it by itself:
  // it has to notice that the text is gone.
  const Ref<Component> owner = SceneObject::New("owner")->Add<Text>();
  const Routine reveal = Start(owner, CoRevealText(text, 10));
  EXPECT_EQ(text->VisibleGlyphs(), 0);
  // At 10 letters a second 5 are shown after 0.55 seconds; after 1.15 all are, and -1 stands for
  // no limit.
  Loop::Play(0.55f);
  EXPECT_EQ(text->VisibleGlyphs(), 5);
  EXPECT_TRUE(IsRunning(reveal));
  Loop::Play(0.6f);
  EXPECT_EQ(text->VisibleGlyphs(), -1);
  EXPECT_FALSE(IsRunning(reveal));

  const Routine cutOff = Start(owner, CoRevealText(text, 10));
  Destroy(object);
  Loop::Play(0.1f);
  EXPECT_FALSE(IsRunning(cutOff));
}

TEST_F(TextTest, AnyBytesCanBeShown) {
  // A fixed seed gives the same bytes on each run. Nothing is compared: the test passes if no
  // layout crashes, hangs or throws, even at font size 0 or in an object without area.
  std::mt19937 chance(7);
  const auto text = Make("");
  const std::string pieces[] = {
      "<",    ">", "</color>", "<size=", "%>",      "<link=",   "<sprite=\"", "\" index=", "\xe3",
      "\x80", " ", "\n",       "<br>",   "color=#", "size=inf", "\"",         "勝"};
  for (int i = 0; i < 2000; ++i) {
    std::string bytes;
    for (int k = int(chance() % 12); k >= 0; --k)
      bytes += chance() % 3 ? pieces[chance() % std::size(pieces)] : std::string(1, char(chance()));
    SetField(text, "fontSize", float(chance() % 50));
    text->SetText(bytes);
    object->SetSize({float(chance() % 200), float(chance() % 80)});
    text->LineCount();
  }
}

TEST(DistanceField, TellsHowFarTheEdgeIs) {
  std::vector<Edge> edges;
  const Vector2 corners[] = {{10, 10}, {30, 10}, {30, 30}, {10, 30}};
  for (int i = 0; i < 4; ++i) edges.push_back({corners[i], corners[(i + 1) % 4]});
  const auto pixels = DrawDistanceField(edges, 40, 40, 8);
  // Turns a byte back into pixels: 128 is the edge, and 8 pixels fill half the range. A pixel is
  // measured at its centre, so x = 12 lies at 12.5, which is 2.5 inside the edge at 10. For 6, 6
  // both distances are 3.5, which makes 4.95 to the corner.
  const auto inside = [&](int x, int y) { return (float(pixels[size_t(y * 40 + x)]) - 128) / 127.5f * 8; };
  EXPECT_NEAR(inside(12, 20), 2.5f, 0.1f);
  EXPECT_NEAR(inside(7, 20), -2.5f, 0.1f);
  EXPECT_NEAR(inside(6, 6), -4.95f, 0.1f);  // from the corner
  // 9.5 pixels deep is more than the 8 that fit, so the value is cut off at 255.
  EXPECT_EQ(pixels[20 * 40 + 20], 255);
  EXPECT_EQ(pixels[0], 0);
}

}  // namespace
