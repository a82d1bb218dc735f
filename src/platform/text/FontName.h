#pragma once
#include <string>

// A family of content/fonts/fonts.xml; "" is the game's own. A type of its own, so that content which names
// one that isn't there is told so.
struct FontName : std::string {
  using std::string::string;
  using std::string::operator=;
};
