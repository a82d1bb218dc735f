#pragma once
#include <string>

// Looks whether what stands on the screen is still so. Whatever shows the player's records is told to show
// them anew: where nothing moves, no text may change by that. `Bookkeeper` looks after the records
// themselves.
//
// Returns what was old, a line each, or "" when all is true or something still moves.
std::string FindOldTexts();

std::string WithoutTags(std::string text);  // what a player reads of it
