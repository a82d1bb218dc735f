#pragma once
#include <string>

#include "platform/Event.h"

// The app as the system sees it.
class App {
 public:
  static void Quit();  // after this frame
  static bool IsQuitting();
  static bool WasBackPressed();  // the back key went down in this frame
  static Event<> onPaused, onResumed, onQuitting;
  static bool IsDrawing();  // false in tests that play without a picture
};
