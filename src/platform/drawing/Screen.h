#pragma once
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Geometry.h"

// The device's screen and the camera that looks at the canvas. Screen points count in canvas units from the
// middle of the screen, y upwards: 1080 wide on a phone; on a tablet the height is 1920.
class Screen {
 public:
  static Vector2 Size();  // the visible canvas
  static Vector2 SizeInPixels();
  static float DotsPerInch();
  static Rect SafeArea();  // the whole screen, in its points: SDL2 can't tell where notches are
  static Event<> onResized;

  static Vector2 FromWorld(const Vector3& world);
  static Vector3 ToWorld(Vector2 screen, float worldZ = 0);  // the point of that plane under the screen point

  // The camera looks along +z at the canvas's plane, z = 0, from this far: a mild perspective.
  static constexpr float cameraDistance = 12;  // in world units

  static void SetFrameRate(int framesPerSecond);  // 60, or 30 to save energy
  static int FrameRate();
  static void SetNeverSleeps(bool never);
  static void SetPointerVisible(bool visible);

  static void Resize(Vector2 pixels, float dotsPerInch = 160);  // the window's side, and that of tests
};
