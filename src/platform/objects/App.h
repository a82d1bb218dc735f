#pragma once
#include <string>

#include "platform/base/Event.h"

// The app as the system sees it.
class App {
 public:
  static void Quit();                           // after this frame
  static void Fail(const std::string& reason);  // the game can't go on: one line in the log, exit status 1
  static bool IsQuitting();
  static bool WasBackPressed();  // the back key went down in this frame
  static Event<> onPaused, onResumed, onQuitting;
  static bool IsDrawing();  // false in tests that play without a picture
};
