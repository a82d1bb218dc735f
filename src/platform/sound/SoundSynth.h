#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/base/List.h"

struct SoundRecipe;

// Turns a written sound into samples. It touches nothing but the recipes, so it may run beside the game.
class SoundSynth {
 public:
  static constexpr int rate = 48000;  // samples a second, here and wherever sound is mixed
  // All sounds come out equally loud; the recipe's own volume counts when they are mixed.
  static std::vector<int16_t> Make(const SoundRecipe& recipe);
  static float Length(const SoundRecipe& recipe);  // seconds; of a loop, until it begins again
  static List<std::string> FindMistakes(const SoundRecipe& recipe);
};

// "A4" is 440, "440" too; 0 for what is no pitch.
float ReadPitch(std::string_view text);
