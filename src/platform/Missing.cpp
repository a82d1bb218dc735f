// Weak stand-ins for platform functions that are being written right now, so that the game runs meanwhile:
// the real ones take their place by themselves. This file goes when all of them are there.
#include "platform/Sound.h"
#define WEAK __attribute__((weak))

WEAK void Sound::PlayOnce(std::string_view) {}
