#pragma once
#include <map>
#include <string>
#include <vector>

// One picture of the tables in content/pictures/*.xml, with the SVG text that draws it: its template with
// every placeholder filled in. Main draws them; nothing here knows how.
struct Recipe {
  std::string path;                // "Card/tier1_1"
  std::string place;               // "cards.xml:12", for messages
  std::string svg;                 // what to draw
  float width = 0, height = 0;     // in canvas units
  float density = 1;               // pixels to a canvas unit
  float border[4] = {0, 0, 0, 0};  // left, bottom, right, top, in canvas units
};

// Reads all tables of a folder. Throws std::runtime_error with every mistake found, a line each.
std::vector<Recipe> ReadRecipes(const std::string& folder);
