/*
 * Takes UTF-8 text apart and puts it together one character at a time. Taking checks the whole
 * sequence, so a bad one costs a single byte; adding does not check the character it is given.
 */
#include "platform/Utf8.h"

char32_t TakeCharacter(std::string_view& text) {
  constexpr char32_t unreadable = 0xFFFD;
  const auto byte = [&](size_t index) { return static_cast<unsigned char>(text[index]); };
  const unsigned char first = byte(0);
  // 0x80 to 0xBF only continue a character, and 0xC0 and 0xC1 could only begin one written too
  // long: length 0 marks both.
  const size_t length = first < 0x80 ? 1 : first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  char32_t character = length == 1 ? first : first & (0x7F >> length);
  bool isSound = length > 0 && length <= text.size() && first < 0xF5;
  for (size_t i = 1; isSound && i < length; ++i) {
    isSound = (byte(i) & 0xC0) == 0x80;
    character = character << 6 | (byte(i) & 0x3F);
  }
  // Written longer than it need be, half of a UTF-16 pair, or beyond the last character there is.
  if ((length == 3 && character < 0x800) || (length == 4 && (character < 0x10000 || character > 0x10FFFF)) ||
      (character >= 0xD800 && character < 0xE000))
    isSound = false;
  // Of E2 82 41 only E2 goes at first; 82 then counts as another unreadable byte, and the A behind
  // it survives.
  text.remove_prefix(isSound ? length : 1);
  return isSound ? character : unreadable;
}

void AddCharacter(std::string& text, char32_t character) {
  const auto add = [&](char32_t bits) { text += char(bits); };
  if (character < 0x80) {
    add(character);
  } else if (character < 0x800) {
    add(0xC0 | character >> 6);
    add(0x80 | (character & 0x3F));
  } else if (character < 0x10000) {
    // U+20AC becomes E2 82 AC.
    add(0xE0 | character >> 12);
    add(0x80 | (character >> 6 & 0x3F));
    add(0x80 | (character & 0x3F));
  } else {
    add(0xF0 | character >> 18);
    add(0x80 | (character >> 12 & 0x3F));
    add(0x80 | (character >> 6 & 0x3F));
    add(0x80 | (character & 0x3F));
  }
}
