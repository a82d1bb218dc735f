#pragma once
#include <string>

// One of the game's own pictures as a PNG file, for stand-ins that hand out pictures. "" when there is none.
std::string BakedPicture(const std::string& path);
