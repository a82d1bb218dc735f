#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "platform/base/List.h"
#include "platform/base/Ref.h"

struct SoundRecipe;
struct MusicRecipe;
struct MusicTune;
struct Score;

// One authored event: a sound or a piece of music. It is worked out when it is first played.
struct SoundEvent {
  std::string path;  // "event:/CardFlip", "event:/Music/TitleTheme"
  bool isMusic = false;
  bool isLoop = false;
  float volume = 1, vary = 0, room = 0, fadeOut = 0;
  const SoundRecipe* sound = nullptr;  // either this
  const MusicRecipe* music = nullptr;  // or this
  mutable float length = -1;
  mutable std::shared_ptr<const Score> score;
};

// Everything that content/sounds/*.xml holds, read when the first sound is asked for.
class SoundBank {
 public:
  static const List<const SoundEvent*>& Events();
  static const SoundEvent* Find(std::string_view path);  // null when there is none
  static float Length(const SoundEvent& event);          // seconds
  static const SoundRecipe* FindSound(std::string_view name);
  static const MusicTune* FindTune(std::string_view name);
  static List<std::string> FindMistakes();
};
