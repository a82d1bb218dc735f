#pragma once
#include "platform/base/Enum.h"

// How the player moves cards: pulled with the finger, or tapped and sent by a second tap. The player's record
// keeps the choice, the drag controller acts by it.
FREE_ENUM(InteractionMode, drag, tap)
