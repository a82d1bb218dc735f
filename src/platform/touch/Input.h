#pragma once
#include <string>

#include "platform/base/Geometry.h"
#include "platform/touch/Pointer.h"

// Turns the window's presses, moves and releases into pointer events. The window calls it, and so do tests
// that play with a finger; it is heard when the next frame dispatches it, one tap a frame. Points are screen
// points (Screen.h).
class Input {
 public:
  static void Press(Vector2 at, int finger = 0);
  static void Move(Vector2 to, int finger = 0);
  static void Release(Vector2 at, int finger = 0);
  static void CutOff(int finger = 0);  // the system took the touch away
  static void Scroll(Vector2 by);      // the mouse wheel, in canvas units
  static void PressBack();
  static bool WasBackPressed();  // the back key went down in this frame
  static void Type(const std::string& text);
  static void EraseLetter();
  static void Submit();

  static bool IsResting();         // nothing has come for ten seconds: the player thinks, or has gone
  static double SinceLastPress();  // in seconds: who taps on and on doesn't read
  static void Dispatch();          // the loop, at the beginning of each frame; also works out the hover
  static void Forget();            // a new scene, a new test
};
