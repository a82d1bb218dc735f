#pragma once
#include <string>

// The names of those who play beside the player, in all rankings that are played. Not all of them are nice.
std::string NameOfOther(int index);
