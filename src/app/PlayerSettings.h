#pragma once
#include "app/FMODAudioManager.h"

// What the player has chosen, brought from the preferences to the device. Menus change the preferences and
// call it again. The volumes of the start are the audio manager's.
struct PlayerSettings {
  static void Apply();  // at the start; writes what a first start lacks
  static void ApplyFrameRate();
  static void ApplyHaptics();
  static void ApplyLanguage();  // one that the game doesn't speak becomes English

  // Of the sounds or the music, 0 to 1. It is kept, and heard at once, in hundredths.
  static float Volume(FMODAudioManager::FMODVolumeType type);
  static void SetVolume(FMODAudioManager::FMODVolumeType type, float volume);
};
