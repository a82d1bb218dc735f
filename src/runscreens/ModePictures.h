#pragma once
#include <string>

#include "run/GameMode.h"

// How the pictures of a way to play are called: "expert", and one name for all drafts, for all constructed
// and for all delve modes.
std::string ModePictureName(GameMode::Mode mode);
