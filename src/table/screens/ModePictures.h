#pragma once
#include <string>

#include "gamedata/GameMode.h"

// How the pictures of a way to play are called: "expert", and one name for all drafts, for all constructed
// and for all delve modes.
std::string ModePictureName(GameMode::Mode mode);
std::string GamePictureName(const GameMode& game);  // a daily game and most challenges have one of their own
std::string ChallengeName(GameMode::ModeVariant variant);  // "BossRush"
