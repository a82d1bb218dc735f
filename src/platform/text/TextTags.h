#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/drawing/Sprite.h"

// A text taken apart: its letters, and what its tags say of each. The layout places them; Text draws them.
// Tags that nobody knows are left out, a lone `<` is a letter, and bytes that are no UTF-8 become U+FFFD.
struct TaggedText {
  struct Style {
    float size = 1, alpha = 1;  // relative to the text's own
    Color color;                // in place of the text's own, when `hasColor` is set
    bool hasColor = false, isBold = false, isStruck = false;
    friend bool operator==(const Style&, const Style&) = default;
  };
  struct Letter {
    char32_t code;  // '\n' ends the line
    uint16_t style;
    int16_t icon = -1;
  };
  struct Icon {
    Sprite sprite;
    bool isTinted;
  };
  std::vector<Letter> letters;
  std::vector<Style> styles;
  std::vector<Icon> icons;

  // `fontSize` is what `<size=40>` is measured against. With `isPlain` tags are letters like any other.
  void Read(std::string_view text, bool isPlain, float fontSize);
};
