#pragma once
#include <algorithm>
#include <charconv>
#include <string_view>

// Letters and numbers as files and servers write them. The standard library's own functions follow a country
// as soon as any library in the app has chosen one: then "0.5" is 0 in Germany, and I no large i in Turkey.

constexpr char LowerCase(char letter) {
  return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
}

// But for large and small letters.
constexpr bool IsSameText(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char one, char other) { return LowerCase(one) == LowerCase(other); });
}

inline float ReadNumber(std::string_view text, float otherwise) {
  std::from_chars(text.data(), text.data() + text.size(), otherwise);  // leaves it when there is none
  return otherwise;
}
