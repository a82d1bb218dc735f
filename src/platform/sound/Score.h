#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/base/List.h"

struct MusicRecipe;

// A piece of music as the musicians get it: who plays which note, and when.
struct Score {
  struct Note {
    float start, length;  // seconds
    uint8_t player, key, force;
  };
  struct Player {
    int instrument;  // of the General MIDI list; -1: the drums
    float volume, pan;
    List<int> scenes;  // none: all
  };
  std::vector<Note> notes;  // in the order of their starts
  std::vector<Player> players;
  float length = 0;  // seconds
  List<std::string> mistakes;

  static std::shared_ptr<const Score> Read(const MusicRecipe& recipe);
};
