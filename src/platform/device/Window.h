#pragma once
#include <string>

#include "platform/base/Geometry.h"

// The window, or the off-screen surface where there is no display, with its graphics context.
class Window {
 public:
  // Throws `Gone` with a plain sentence when no window can be had.
  static void Open(const std::string& title, Vector2 pixels, bool isOffScreen);
  static bool HasDisplay();
  static void HandleEvents();                     // passes on to Input, App and Screen; returns at once
  static void Show();                             // what has been drawn
  static void WaitForFrame(int framesPerSecond);  // sleeps; woken early by a touch
  static void Close();
};
