/*
 * Keeps the window's size and converts between canvas units and the world. The canvas is at least
 * 1080 by 1920 and grows in one direction to match the window's shape, with its middle at 0.
 */
#include "platform/drawing/Screen.h"

#include <SDL.h>

#include <algorithm>

#include "platform/objects/SceneObject.h"
#include "platform/objects/Stage.h"

namespace {
Vector2 pixels{1080, 1920};
float dotsPerInch = 160;
int frameRate = 60;
}  // namespace

Event<> Screen::onResized;

void Screen::Resize(Vector2 toPixels, float toDotsPerInch) {
  dotsPerInch = toDotsPerInch;
  // A size below one pixel is ignored, as `Size` divides by both sides. The density above is taken
  // in any case.
  if (toPixels == pixels || toPixels.x < 1 || toPixels.y < 1) return;
  pixels = toPixels;
  Stage::PictureChanged();
  onResized.Raise();
}

Vector2 Screen::Size() {
  // Compares the shapes without dividing: 1080 by 2400 pixels keep the width of 1080, while 1920
  // by 1080 give about 3413 by 1920.
  const bool isPhone = pixels.x * 1920 <= pixels.y * 1080;
  return isPhone ? Vector2{1080, 1080 * pixels.y / pixels.x} : Vector2{1920 * pixels.x / pixels.y, 1920};
}
Vector2 Screen::SizeInPixels() { return pixels; }
float Screen::DotsPerInch() { return dotsPerInch; }

Rect Screen::SafeArea() {
  const Vector2 size = Size();
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

Vector2 Screen::FromWorld(const Vector3& world) {
  constexpr float nearest = 0.1f;  // behind the camera there is no answer
  return world.XY() * (SceneObject::canvasUnitsPerWorldUnit * cameraDistance /
                       std::max(nearest, cameraDistance + world.z));
}

Vector3 Screen::ToWorld(Vector2 screen, float worldZ) {
  // Undoes `FromWorld` for the same depth, if that is not nearer than its limit.
  const Vector2 flat =
      screen * ((cameraDistance + worldZ) / cameraDistance / SceneObject::canvasUnitsPerWorldUnit);
  return {flat.x, flat.y, worldZ};
}

void Screen::SetFrameRate(int framesPerSecond) { frameRate = std::clamp(framesPerSecond, 1, 60); }
int Screen::FrameRate() { return frameRate; }
void Screen::SetNeverSleeps(bool never) { never ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }
void Screen::SetPointerVisible(bool visible) { SDL_ShowCursor(visible ? SDL_ENABLE : SDL_DISABLE); }
