#pragma once
#include <string>

#include "gamedata/GameMode.h"

// How a way to play is called: for the player, and in the names of its pictures.

std::string NameOfMode(GameMode::Mode mode);
std::string NameOfGame(const GameMode& game);  // a challenge has a name of its own

// "expert", and one name for all drafts, for all constructed and for all delve modes.
std::string ModePictureName(GameMode::Mode mode);
std::string GamePictureName(const GameMode& game);  // most daily games and challenges have one of their own
std::string ChallengeName(GameMode::ModeVariant variant);  // "BossRush"
