#pragma once
#include <string>

// What the phone itself does for the game. Where the machine has no such thing the call is harmless.
class Device {
 public:
  enum class Haptic { Light, Medium, Heavy, Selection };
  static void Vibrate(Haptic kind);
  static void SetHapticsEnabled(bool enabled);
  static bool AreHapticsEnabled();

  static bool OpenAddress(const std::string& address);  // https, and the stores' own links
  static void RequestReview();
  static bool HasPlayer();  // somebody sees a window; false for tests and pictures
  static std::string AppVersion();
};
