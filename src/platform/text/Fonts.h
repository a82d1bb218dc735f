#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/base/Geometry.h"

class FontFile;

// A letter as its font draws it, in ems: 1 is the font size.
struct FontLetter {
  FontFile* file = nullptr;  // none: nothing is drawn
  char32_t code = 0;
  uint32_t glyph = 0;  // its number in the file
  float advance = 0;   // from its place on the base line to the next letter's
  Rect box;            // of its picture, around that place
};

// The families that texts name, as content/fonts/fonts.xml lists them. Each is a handful of files (Latin,
// Cyrillic...) that are opened when a letter of theirs is first needed. The text layout measures with it,
// texts get their letters' pictures from it.
class Font {
 public:
  // "" is the game's own, and so is a name that nobody knows, with a line in the log.
  static Font& Get(std::string_view family);
  static bool Exists(std::string_view family);

  const std::string& Name() const { return name; }
  float LineHeight() const { return lineHeight; }
  float WordSpacing() const { return wordSpacing; }  // what a space takes besides its own width
  float CapitalHeight();
  Font& Bold() { return bold.empty() ? *this : Get(bold); }

  // Looks in the family's files, then in its fallbacks; a letter that none has becomes a question mark.
  const FontLetter& Find(char32_t letter);
  bool Has(const FontLetter& letter) const;  // whether it came from this family's own files
  static float Kerning(const FontLetter& left, const FontLetter& right);  // how much further apart

  // The picture of a letter, as a distance field (DistanceField.h). Large texts take a finer one.
  struct Picture {
    int width = 0, height = 0;
    float spread = 0;
    std::vector<uint8_t> pixels;
  };
  static uint64_t Key(const FontLetter& letter, bool isLarge);
  static Picture Draw(const FontLetter& letter, bool isLarge);
  static constexpr float PixelsPerEm(bool isLarge) { return isLarge ? 128 : 64; }

  ~Font();

 private:
  struct Families;
  static Families& All();
  FontLetter LookUp(char32_t letter);

  std::string name, bold;
  float lineHeight = 1.2f, capitalHeight = 0, wordSpacing = 0;
  std::vector<std::unique_ptr<FontFile>> files;
  struct Fallback {
    std::string family, language;  // for that language alone, when one is named
  };
  std::vector<Fallback> fallbacks;
  std::unordered_map<uint64_t, FontLetter> letters;  // by language and code
};
