#pragma once
#include <string>

struct ActiveSaveGame;

// What is wrong with a kept run that was read from a file, "" when nothing is: files can be edited or
// damaged, and a run is put back by the numbers it names. The player's data asks before any menu offers it.
std::string ProblemOfSavedRun(const ActiveSaveGame& run);
