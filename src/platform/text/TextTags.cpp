/*
 * Takes a text apart into letters, styles and icons. A tag changes the running style or adds a
 * letter of its own, and so acts on what comes after it. The running style is stored whenever it
 * differs from the last one stored, and letters refer to it by index. Colours and sizes are kept
 * on stacks for their end tags.
 */
#include "platform/text/TextTags.h"

#include <cctype>
#include <charconv>

#include "platform/base/Utf8.h"

namespace {

struct NamedColor {
  std::string_view name;
  const char* hex;
};
constexpr NamedColor namedColors[] = {
    {"white", "#FFFFFF"}, {"black", "#000000"},  {"red", "#FF0000"},    {"green", "#00FF00"},
    {"blue", "#0000FF"},  {"yellow", "#FFEB04"}, {"orange", "#FF8000"}, {"purple", "#A020F0"},
    {"grey", "#808080"},  {"gray", "#808080"},
};

// Leaves `color` alone when the value can't be read, so the text keeps the colour it had.
bool ReadColor(std::string_view value, Color& color) {
  for (const NamedColor& named : namedColors)
    if (value == named.name) return color = Color::FromHex(named.hex), true;
  const bool isHex = (value.size() == 7 || value.size() == 9) && value[0] == '#' &&
                     value.find_first_not_of("0123456789abcdefABCDEF", 1) == value.npos;
  if (isHex) color = Color::FromHex(std::string(value).c_str());
  return isHex;
}

// Reads as far as the number goes: of "75%" it takes 75 and still succeeds.
template <class Number>
bool ReadNumber(std::string_view value, Number& number, int base = 10) {
  const char* const end = value.data() + value.size();
  if constexpr (std::is_integral_v<Number>)
    return std::from_chars(value.data(), end, number, base).ec == std::errc();
  else
    return std::from_chars(value.data(), end, number).ec == std::errc();
}

std::string_view WithoutQuotes(std::string_view value) {
  if (!value.empty() && value.front() == '"') value.remove_prefix(1);
  if (!value.empty() && value.back() == '"') value.remove_suffix(1);
  return value;
}

// `name=value`, `name="value"`: takes one of them off the front of a tag.
bool TakeAttribute(std::string_view& tag, std::string_view& name, std::string_view& value) {
  while (!tag.empty() && tag.front() == ' ') tag.remove_prefix(1);
  if (tag.empty()) return false;
  const size_t nameEnd = std::min(tag.find_first_of("= "), tag.size());
  name = tag.substr(0, nameEnd);
  // Cleared so that a bare name such as `br` doesn't keep the value of an attribute before it.
  value = {};
  tag.remove_prefix(nameEnd);
  if (tag.empty() || tag.front() != '=') return true;
  tag.remove_prefix(1);
  const bool isQuoted = !tag.empty() && tag.front() == '"';
  const size_t end = isQuoted ? tag.find('"', 1) : tag.find(' ');
  // Takes the closing quote along; without one, the rest of the tag is the value.
  const size_t length = end == tag.npos ? tag.size() : end + isQuoted;
  value = WithoutQuotes(tag.substr(0, length));
  tag.remove_prefix(length);
  return true;
}

// What the tags before a letter say of it. Colours and sizes go back to the one before at their end.
class Tags {
 public:
  Tags(TaggedText& text, float fontSize) : text(text), fontSize(fontSize) { Use(); }

  void Letter(char32_t code, int16_t icon = -1) { text.letters.push_back({code, styleIndex, icon}); }

  void Read(std::string_view tag) {
    std::string_view name, value;
    if (!TakeAttribute(tag, name, value)) return;
    if (name == "br") {
      Letter('\n');
    } else if (name == "sprite") {
      ReadIcon(value, tag);
    } else if (name == "color") {
      // Kept even if the value is unreadable, so that `</color>` still pairs with this tag.
      colors.push_back(style);
      if (ReadColor(value, style.color)) style.hasColor = true;
    } else if (name == "/color" && !colors.empty()) {
      // Takes only the colour from the stored style: bold that was set in between goes on.
      style.hasColor = colors.back().hasColor;
      style.color = colors.back().color;
      colors.pop_back();
    } else if (name == "alpha") {
      unsigned alpha = 255;
      if (value.size() == 3 && ReadNumber(value.substr(1), alpha, 16)) style.alpha = float(alpha) / 255;
    } else if (name == "size") {
      sizes.push_back(style.size);
      float size = 0;
      // At font size 32, `40` gives 1.25 and `75%` gives 0.75. Both are relative to the text's own
      // size, not to a size tag around them.
      if (ReadNumber(value, size) && size > 0)
        style.size = Clamp(size / (value.back() == '%' ? 100 : fontSize), 0.05f, 20.0f);
    } else if (name == "/size" && !sizes.empty()) {
      style.size = sizes.back();
      sizes.pop_back();
    } else if (name == "b" || name == "/b") {
      // A switch, not a stack: one end tag ends it, however often it was begun.
      style.isBold = name == "b";
    } else if (name == "s" || name == "/s") {
      style.isStruck = name == "s";
    }
    Use();
  }

 private:
  void ReadIcon(std::string_view sheet, std::string_view rest) {
    std::string path(sheet);
    bool isTinted = false;
    for (std::string_view name, value; TakeAttribute(rest, name, value);) {
      // For `<sprite="card_icon_template" index=29>` the path becomes "card_icon_template/29".
      if (name == "index") path.append("/").append(value);
      if (name == "tint") isTinted = value == "1";
    }
    text.icons.push_back({Sprite::Load(path), isTinted});
    Letter(0, int16_t(text.icons.size() - 1));
  }

  void Use() {
    // Compares with the last style alone, so in `a<b>b</b>c` the c gets a third entry, equal to
    // the first.
    if (text.styles.empty() || !(text.styles.back() == style)) text.styles.push_back(style);
    styleIndex = uint16_t(text.styles.size() - 1);
  }

  TaggedText& text;
  const float fontSize;
  TaggedText::Style style;
  uint16_t styleIndex = 0;
  std::vector<TaggedText::Style> colors;
  std::vector<float> sizes;
};

// The length of the tag at the front, `<` and `>` included; 0 where the `<` is only a letter.
size_t TagLength(std::string_view text) {
  constexpr size_t longest = 200;
  const bool isLikeATag = text.size() > 2 && (std::isalpha(uint8_t(text[1])) || text[1] == '/');
  if (!isLikeATag) return 0;
  // A second `<` before the `>` makes the first one a letter, and so does a `>` that doesn't come
  // within the first 200 characters.
  const size_t end = text.substr(0, longest).find_first_of("<>", 1);
  return end != text.npos && text[end] == '>' ? end + 1 : 0;
}

}  // namespace

void TaggedText::Read(std::string_view text, bool isPlain, float fontSize) {
  letters.clear(), styles.clear(), icons.clear();
  // Comes after the clearing, as its constructor stores the style that letters before the first
  // tag refer to.
  Tags tags(*this, fontSize);
  while (!text.empty()) {
    if (const size_t length = text[0] == '<' && !isPlain ? TagLength(text) : 0) {
      tags.Read(text.substr(1, length - 2));
      text.remove_prefix(length);
    } else {
      tags.Letter(TakeLetter(text));
    }
  }
}
