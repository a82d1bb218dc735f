/*
 * Finds letters in the font files that fonts.xml lists, measures them with HarfBuzz and turns
 * their FreeType outlines into distance fields. Font::Find asks the family's own files, then its
 * fallbacks, and keeps the answer; the FontLetter it returns names its file, and Kerning, Key and
 * Draw go back to that file. A FontFile opens its face when first asked for a letter, so a letter
 * has to be found before it can be kerned or drawn. Faces are shared between families, and the
 * families themselves are read once, at the first use.
 */
#include "platform/text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ft.h>
#include <hb.h>

#include <cmath>
#include <pugixml.hpp>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/PlainText.h"
#include "platform/text/DistanceField.h"
#include "platform/text/Localization.h"

namespace {

// `grid` has to equal PixelsPerEm(false). A box side at n / 64 em then lies on a whole pixel in
// both sizes: n in the small picture, 2n in the large one.
constexpr float spread = 8, grid = 64;  // pixels of the small pictures; boxes lie on their grid

FT_Library Library() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

// Turns a letter's curves into edges, in pixels.
struct Tracer {
  std::vector<Edge> edges;
  // The pen: the end of the last piece. A move sets it without adding an edge.
  Vector2 at;
  // `scale` is pixels per font unit; `left` and `top` are the picture's upper left corner, in
  // pixels from the letter's place on the base line.
  float scale, left, top;

  // Fonts count upwards and pictures downwards, so y is turned over: with `top` at 50, a point 10
  // pixels above the base line lands at 40.
  Vector2 Point(const FT_Vector* v) const { return {float(v->x) * scale - left, top - float(v->y) * scale}; }
  void LineTo(Vector2 to) {
    // FreeType closes each contour with a line to its start, which has no length if the outline
    // already ended there.
    if (!(to == at)) edges.push_back({at, to});
    at = to;
  }
  // `bend`: how far the curve is from a straight line, in pixels.
  template <class Curve>
  void CurveTo(float bend, const Curve& curve) {
    constexpr float tolerance = 0.06f;
    // Cutting a curve into n pieces divides its distance from them by n squared, hence the root. A
    // bend of 1 pixel gives sqrt(1 / 0.06) = 4.08, so 5 pieces.
    const int pieces = Clamp(int(std::ceil(std::sqrt(bend / tolerance))), 1, 24);
    for (int i = 1; i <= pieces; ++i) LineTo(curve(float(i) / float(pieces)));
  }

  void Trace(FT_Outline& outline) {
    // Zeroed, so that FreeType neither shifts nor moves the points. Each callback gets the tracer
    // as `self` and returns 0, as another value would stop the walk.
    FT_Outline_Funcs calls{};
    calls.move_to = [](const FT_Vector* to, void* self) {
      static_cast<Tracer*>(self)->at = static_cast<Tracer*>(self)->Point(to);
      return 0;
    };
    calls.line_to = [](const FT_Vector* to, void* self) {
      static_cast<Tracer*>(self)->LineTo(static_cast<Tracer*>(self)->Point(to));
      return 0;
    };
    calls.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* self) {
      Tracer& t = *static_cast<Tracer*>(self);
      const Vector2 a = t.at, b = t.Point(control), c = t.Point(to);
      // A quarter of this length is how far the curve's middle is from its chord: (0,0), (2,4),
      // (4,0) give 8 / 4 = 2 pixels. `a` is a copy because LineTo moves `at` with each piece.
      t.CurveTo((a - b * 2 + c).Length() / 4, [&](float k) {
        const float r = 1 - k;
        return a * (r * r) + b * (2 * r * k) + c * (k * k);
      });
      return 0;
    };
    calls.cubic_to = [](const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* self) {
      Tracer& t = *static_cast<Tracer*>(self);
      const Vector2 a = t.at, b = t.Point(first), c = t.Point(second), d = t.Point(to);
      // This is no less than the cubic's real distance from its chord, so the pieces are rather
      // too many than too few.
      t.CurveTo(((a - b * 2 + c).Length() + (b - c * 2 + d).Length()) / 2, [&](float k) {
        const float r = 1 - k;
        return a * (r * r * r) + b * (3 * r * r * k) + c * (3 * r * k * k) + d * (k * k * k);
      });
      return 0;
    };
    FT_Outline_Decompose(&outline, &calls, this);
  }
};

// Control characters, soft hyphens, zero-width marks and variation selectors. LookUp gives an
// empty letter for them; otherwise a font that lacks them would show question marks.
bool IsInvisible(char32_t letter) {
  return letter < 0x20 || (letter >= 0x7f && letter < 0xa0) || letter == 0xad ||
         (letter >= 0x200b && letter <= 0x200f) || letter == 0x2060 || letter == 0xfeff ||
         (letter >= 0xfe00 && letter <= 0xfe0f);
}

}  // namespace

// ---------------------------------------------------------------- one file

class FontFile {
 public:
  std::string path;
  std::vector<hb_feature_t> features;
  float size = 1;    // makes a fallback's letters fit those beside them
  float growth = 0;  // fattens thin letters, in ems

  // Both are null if the file was never opened, which HarfBuzz accepts. The face is left alone,
  // since other families may be using it.
  ~FontFile() {
    hb_buffer_destroy(buffer);
    hb_font_destroy(shaper);
  }

  // False sends LookUp on to the next file. A letter without an outline, such as a space, counts
  // as found: it has an advance, and its box stays as it was.
  bool Find(char32_t letter, FontLetter& found) {
    if (!IsOpen() || !FT_Get_Char_Index(face, letter)) return false;
    found.file = this;
    found.code = letter;
    // The glyph is taken from shaping, since a feature may put another one in place of the
    // character's usual glyph.
    found.advance = Shape(&letter, 1, &found.glyph);
    FT_Outline* const outline = Load(found.glyph);
    if (!outline || outline->n_points == 0) return true;
    FT_BBox box;
    FT_Outline_Get_CBox(outline, &box);
    // With a left side at 0.1 em, 6.4 becomes 6, and less the spread -2. For a right side at 0.51
    // em the sign is turned: -32.64 becomes -33, then -41, and turned back 41. The box runs from
    // -2/64 to 41/64 em and is 43 small pixels wide.
    const auto onGrid = [&](FT_Pos units, float outwards) {
      return (std::floor(float(units) * Scale() * outwards * grid) - spread) * outwards / grid;
    };
    // Rounding down, outwards to both sides.
    found.box.x = onGrid(box.xMin, 1), found.box.y = onGrid(box.yMin, 1);
    found.box.width = onGrid(box.xMax, -1) - found.box.x;
    found.box.height = onGrid(box.yMax, -1) - found.box.y;
    return true;
  }

  float Kerning(const FontLetter& left, const FontLetter& right) {
    // The left code fills the upper half of the key, so that AV and VA are kept apart.
    const auto [at, isNew] = kernings.try_emplace(uint64_t(left.code) << 32 | right.code);
    if (isNew) {
      const char32_t pair[2] = {left.code, right.code};
      // Letters of 0.6 and 0.5 that take 1.05 together give -0.05; growth cancels out. After a
      // space, the margin within the box and 0.05 em are free: a box starting at -0.3125 adds
      // 0.3125 - 0.125 - 0.05 = 0.1375.
      at->second = Shape(pair, 2) - left.advance - right.advance;
      // A capital's flourish may reach back as far as the word before it.
      if (left.code == ' ') at->second += std::max(0.f, -right.box.x - spread / grid - 0.05f);
    }
    return at->second;
  }

  // The table has this height only from its version 2 on. Without it, or without the file, 0.65 em
  // has to do.
  float CapitalHeight() {
    const auto* os2 = IsOpen() ? static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2)) : nullptr;
    return os2 && os2->version >= 2 && os2->sCapHeight > 0 ? float(os2->sCapHeight) * Scale() : 0.65f;
  }

  Font::Picture Draw(const FontLetter& letter, bool isLarge) {
    const float pixels = Font::PixelsPerEm(isLarge);
    FT_Outline* const outline = Load(letter.glyph);
    // The box lies on the grid, so rounding only removes float errors. The spread grows with the
    // picture: 8 pixels in a small one, 16 in a large one.
    Font::Picture picture{int(std::lround(letter.box.width * pixels)),
                          int(std::lround(letter.box.height * pixels)),
                          spread * pixels / grid,
                          {}};
    // The letter moves right by `growth`, so that its fattened left side starts where the thin one
    // did. Shape adds the same amount on both sides of the advance.
    Tracer tracer{{}, {}, Scale() * pixels, (letter.box.x - growth) * pixels, letter.box.Top() * pixels};
    if (outline) tracer.Trace(*outline);
    picture.pixels =
        DrawDistanceField(tracer.edges, picture.width, picture.height, picture.spread, growth * pixels);
    return picture;
  }

  // Starts at 1, which puts all of Font::Key's results at 2^32 or above and leaves the numbers
  // below to the icons' outlines in Text.cpp.
  const int number = ++lastNumber;

 private:
  // Families share their files: a large one is unpacked only once.
  static FT_Face Open(const std::string& path) {
    // A file that failed stays here as null, so it is tried and logged once, however many families
    // name it.
    static std::unordered_map<std::string, FT_Face> faces;
    const auto [at, isNew] = faces.try_emplace(path, nullptr);
    if (isNew && FT_New_Face(Library(), Assets::Path(path).c_str(), 0, &at->second) != 0) {
      LogError("can't open the font " + path);
      at->second = nullptr;
    }
    return at->second;
  }

  float Scale() const { return size / float(face->units_per_EM); }

  // In font units. The outline lies in the face's only glyph slot: the next Load on this face
  // overwrites it, even through another FontFile with the same path, so it must be used at once.
  FT_Outline* Load(uint32_t glyph) {
    const bool isThere = FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE | FT_LOAD_NO_HINTING) == 0 &&
                         face->glyph->format == FT_GLYPH_FORMAT_OUTLINE;
    return isThere ? &face->glyph->outline : nullptr;
  }

  // Tries once; after a failure the shaper and the buffer stay null, and Find turns every letter
  // down before it would use them.
  bool IsOpen() {
    if (wasTried) return face;
    wasTried = true;
    face = Open(path);
    if (!face) return false;
    // A new HarfBuzz font measures in the face's own units, which is why Shape multiplies by
    // Scale(). The font holds its own reference to `tables`, so ours can go.
    hb_face_t* const tables = hb_ft_face_create(face, nullptr);
    shaper = hb_font_create(tables);
    hb_face_destroy(tables);
    buffer = hb_buffer_create();
    return true;
  }

  // The width of a few letters; the number of the first one's glyph on demand.
  float Shape(const char32_t* letters, int count, uint32_t* glyph = nullptr) {
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(letters), count, 0, count);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(shaper, buffer, features.data(), unsigned(features.size()));
    unsigned length = 0;
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer, &length);
    if (glyph && length) *glyph = hb_buffer_get_glyph_infos(buffer, &length)->codepoint;
    int width = 0;
    for (unsigned i = 0; i < length; ++i) width += positions[i].x_advance;
    // Each letter is fattened on both sides: two letters with a growth of 0.01 get 0.04 em more.
    return float(width) * Scale() + 2 * growth * float(count);
  }

  static inline int lastNumber = 0;
  bool wasTried = false;
  FT_Face face = nullptr;
  hb_font_t* shaper = nullptr;
  hb_buffer_t* buffer = nullptr;
  std::unordered_map<uint64_t, float> kernings;
};

// ---------------------------------------------------------------- families

struct Font::Families {
  // Pointers, so that a Font& handed out by Get stays valid when an alias is added later.
  std::vector<std::unique_ptr<Font>> list;

  // A missing or broken file is only logged. The list ends up with at least one font, as Get
  // relies on its front. Nothing here may call Font::Get, because All() is still building its
  // static object.
  Families() {
    const std::string path = "fonts/fonts.xml";
    pugi::xml_document document;
    try {
      const std::string text = Assets::Read(path);
      const auto result = document.load_buffer(text.data(), text.size());
      if (!result) LogError(path + ": " + result.description());
    } catch (...) {
      LogCurrentError("fonts");
    }
    for (const pugi::xml_node node : document.child("fonts").children("family")) list.push_back(Read(node));
    if (list.empty()) list.push_back(std::make_unique<Font>());
  }

  static std::unique_ptr<Font> Read(const pugi::xml_node& node) {
    auto font = std::make_unique<Font>();
    font->name = node.attribute("name").value();
    font->bold = node.attribute("bold").value();
    font->lineHeight = ReadNumber(node.attribute("lineHeight").value(), font->lineHeight);
    font->wordSpacing = ReadNumber(node.attribute("wordSpacing").value(), 0);
    for (const pugi::xml_node fallback : node.children("fallback"))
      font->fallbacks.push_back(
          {fallback.attribute("family").value(), fallback.attribute("language").value()});
    for (const pugi::xml_node entry : node.children("file")) {
      auto& file = *font->files.emplace_back(std::make_unique<FontFile>());
      file.path = std::string("fonts/") + entry.attribute("name").value();
      file.size = ReadNumber(entry.attribute("size").value(), 1);
      file.growth = ReadNumber(entry.attribute("growth").value(), 0);
      // Letters stay single ones, so that they can be revealed one by one.
      file.features = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u}, {HB_TAG('c', 'l', 'i', 'g'), 0, 0, ~0u}};
      hb_feature_t feature;
      // The family's feature goes to each of its files; one that HarfBuzz can't parse is left out.
      if (hb_feature_from_string(node.attribute("feature").value(), -1, &feature))
        file.features.push_back(feature);
    }
    return font;
  }
};

Font::Families& Font::All() {
  static Families families;
  return families;
}

// Stands here because FontFile must be a complete type where its pointers are destroyed.
Font::~Font() = default;

Font& Font::Get(std::string_view family) {
  auto& list = All().list;
  if (family.empty()) return *list.front();
  for (const auto& font : list)
    if (font->name == family) return *font;
  LogError("no font family is called '" + std::string(family) + "'");
  auto& alias = *list.emplace_back(std::make_unique<Font>());  // so that it is said only once
  alias.name = family;
  // All letters of an alias come from the first family, as fallbacks, so Has says no to them.
  alias.fallbacks = {{list.front()->name, ""}};
  return alias;
}

bool Font::Exists(std::string_view family) {
  const auto& list = All().list;
  return std::any_of(list.begin(), list.end(), [&](const auto& font) { return font->name == family; });
}

float Font::CapitalHeight() {
  if (capitalHeight == 0) capitalHeight = files.empty() ? 0.65f : files.front()->CapitalHeight();
  return capitalHeight;
}

const FontLetter& Font::Find(char32_t letter) {
  // The language is part of the key because fallbacks may depend on it: the same code can come
  // from another file after a change of language.
  const uint64_t key = uint64_t(Localization::LanguageIndex()) << 32 | letter;
  const auto [at, isNew] = letters.try_emplace(key);
  if (!isNew) return at->second;
  // LookUp may add the question mark and rehash the map, which spoils the iterator `at` but not
  // this reference.
  FontLetter& found = at->second;  // stays where it is while others are added
  found = LookUp(letter);
  return found;
}

FontLetter Font::LookUp(char32_t letter) {
  FontLetter found;
  if (IsInvisible(letter)) return found;
  for (const auto& file : files)
    if (file->Find(letter, found)) return found;
  // Only the fallback's own files are searched, not its fallbacks in turn, so two families may
  // name each other without a loop.
  for (const auto& [family, language] : fallbacks) {
    if (!language.empty() && language != Localization::Language()) continue;
    for (const auto& file : Get(family).files)
      if (file->Find(letter, found)) return found;
  }
  // The question mark itself ends the search: if no file has it, a blank of half an em without a
  // file is returned.
  if (letter != '?') return Find('?');
  found.advance = 0.5f;
  return found;
}

bool Font::Has(const FontLetter& letter) const {
  for (const auto& file : files)
    if (file.get() == letter.file) return true;
  return false;
}

// Pairs from two files, or with a letter that has no file, stand as their advances say.
float Font::Kerning(const FontLetter& left, const FontLetter& right) {
  return left.file && left.file == right.file ? left.file->Kerning(left, right) : 0;
}

// The letter must have a file. Glyph 40 of file 3 in the large size gives 3 in the upper half and
// 40 * 2 + 1 = 81 in the lower.
uint64_t Font::Key(const FontLetter& letter, bool isLarge) {
  return uint64_t(letter.file->number) << 32 | uint64_t(letter.glyph) << 1 | uint64_t(isLarge);
}

Font::Picture Font::Draw(const FontLetter& letter, bool isLarge) {
  return letter.file->Draw(letter, isLarge);
}
