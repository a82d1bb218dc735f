#pragma once
#include <string>

#include "platform/base/Event.h"

// The app as the system sees it. The loop keeps it up to date.
class App {
 public:
  static void Quit() { isQuitting = true; }     // after this frame
  static void Fail(const std::string& reason);  // the game can't go on: one line in the log, exit status 1
  static bool IsQuitting() { return isQuitting; }
  static Event<> onPaused, onResumed, onQuitting;
  static bool IsDrawing() { return isDrawing; }  // false in tests that play without a picture

 private:
  friend class Loop;
  static inline bool isDrawing = false, isQuitting = false;
  static inline int exitStatus = 0;
};
