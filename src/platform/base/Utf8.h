#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere; this takes it apart where single letters matter.

// Takes the first letter off a text that is not empty. What is no UTF-8 (texts come from outside, too) counts
// as U+FFFD.
char32_t TakeLetter(std::string_view& text);
void AddLetter(std::string& text, char32_t letter);
