/*
 * Converts between screen and world by one fixed scale; depth never shifts x or y, so rays through
 * the screen run parallel.
 */
#include "platform/Screen.h"

#include "platform/SceneObject.h"
int Screen::FrameRate() { return 60; }
Vector2 Screen::FromWorld(const Vector3& world) { return world.XY() * SceneObject::canvasUnitsPerWorldUnit; }
Vector3 Screen::ToWorld(Vector2 screen, float worldZ) {
  return Vector3(screen * (1 / SceneObject::canvasUnitsPerWorldUnit)) + Vector3(0, 0, worldZ);
}
