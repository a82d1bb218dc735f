#pragma once

// What the player has chosen, brought from the preferences to the device. The settings menu changes the
// preferences and calls it again. The volumes are the audio manager's.
struct PlayerSettings {
  static void Apply();  // at the start; writes what a first start lacks
  static void ApplyFrameRate();
  static void ApplyHaptics();
  static void ApplyLanguage();  // one that the game doesn't speak becomes English
};
