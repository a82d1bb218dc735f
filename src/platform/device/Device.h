#pragma once
#include <string>

#include "platform/base/List.h"
#include "platform/base/Reply.h"

// What the phone itself does for the game. Where the machine has no such thing the call is harmless.
class Device {
 public:
  enum class Haptic { Light, Medium, Heavy, Selection };
  static void Vibrate(Haptic kind);
  static void SetHapticsEnabled(bool enabled);
  static bool AreHapticsEnabled();

  static bool OpenAddress(const std::string& address);  // https, and the stores' own links
  static void RequestReview();
  // A box of the system with its buttons; `answered` gets the index of the one pressed: the last one when the
  // box is closed, or can't be shown. Without a display the first one counts as pressed, in the next frame.
  static void ShowAlert(std::string title, std::string message, List<std::string> buttons,
                        Reply<int> answered = {});
  static bool HasPlayer();  // somebody sees a window; false for tests and pictures
  static std::string AppVersion();
};
