#pragma once
#include <string>

// The signs of the sheet "card_icon_template" inside a text: 28 is gold, 29 a card action, 7 a monster.
// A tinted one takes the text's colour.
inline std::string PlainIcon(int index) {
  return "<sprite=\"card_icon_template\" index=" + std::to_string(index) + ">";
}
inline std::string TintedIcon(int index) {
  return "<sprite=\"card_icon_template\" index=" + std::to_string(index) + " tint=1>";
}
