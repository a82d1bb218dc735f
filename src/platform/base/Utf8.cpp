/*
 * Turns UTF-8 into code points and back, one letter at a time.
 */
#include "platform/base/Utf8.h"

char32_t TakeLetter(std::string_view& text) {
  constexpr char32_t unreadable = 0xfffd;
  const auto byte = [&](size_t i) { return char32_t(uint8_t(text[i])); };
  const char32_t first = byte(0);
  const size_t length = first < 0x80   ? 1
                        : first < 0xc2 ? 0
                        : first < 0xe0 ? 2
                        : first < 0xf0 ? 3
                        : first < 0xf5 ? 4
                                       : 0;
  // The mask strips the length bits. For C3 A9 the length is 2 and the mask 1F, which leaves 3;
  // the next byte adds 29, and 3 << 6 | 29 is E9, an é.
  char32_t code = length < 2 ? first : first & (0x7fu >> length);
  for (size_t i = 1; i < length; ++i) {
    if (i >= text.size() || (byte(i) & 0xc0) != 0x80) {
      // Only the bytes before the misfit go, as it may itself begin the next letter.
      text.remove_prefix(i);
      return unreadable;
    }
    code = code << 6 | (byte(i) & 0x3f);
  }
  // A byte that can't begin a letter is still taken off, so a loop over the text always ends.
  text.remove_prefix(length ? length : 1);
  const bool isTooLong = (length == 3 && code < 0x800) || (length == 4 && code < 0x10000);
  return length == 0 || isTooLong || code > 0x10ffff || (code >= 0xd800 && code < 0xe000) ? unreadable : code;
}

void AddLetter(std::string& text, char32_t letter) {
  const auto add = [&](char32_t bits) { text += char(bits); };
  if (letter < 0x80) {
    add(letter);
  } else if (letter < 0x800) {
    add(0xC0 | letter >> 6);
    add(0x80 | (letter & 0x3F));
  } else if (letter < 0x10000) {
    add(0xE0 | letter >> 12);
    add(0x80 | (letter >> 6 & 0x3F));
    add(0x80 | (letter & 0x3F));
  } else {
    add(0xF0 | letter >> 18);
    add(0x80 | (letter >> 12 & 0x3F));
    add(0x80 | (letter >> 6 & 0x3F));
    add(0x80 | (letter & 0x3F));
  }
}
