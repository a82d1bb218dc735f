#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere; this takes it apart where single characters matter.

// Takes the first character off a text that is not empty. What is no UTF-8 (texts come from outside, too)
// counts as one replacement character, U+FFFD, for each byte.
char32_t TakeCharacter(std::string_view& text);
void AddCharacter(std::string& text, char32_t character);
