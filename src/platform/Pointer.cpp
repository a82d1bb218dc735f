/*
 * Finds what lies under a screen point by sending a ray through it and meeting each seen object's
 * own plane. `HitAt` and `ToLocal` share that ray; the plain questions about position, press and
 * hover go to the fingers.
 */
#include "platform/Pointer.h"

#include <algorithm>

#include "platform/Canvas.h"
#include "platform/Finger.h"
#include "platform/Graphic.h"
#include "platform/Screen.h"
#include "platform/Stage.h"

namespace {

// What is seen at one screen point, as a ray from the camera.
struct Ray {
  explicit Ray(Vector2 screen) : near(Screen::ToWorld(screen, 0)), far(Screen::ToWorld(screen, 1)) {}
  Vector3 near, far;

  // In the object's space its plane is z = 0. With from.z = 2 and along.z = -4 the point lies half
  // of `along` further on. The ray counts as an endless line, so depth excludes nothing.
  bool Meets(const SceneObject& object, Vector3& local) const {
    const Matrix toLocal = object.ToWorld().Inverse();
    const Vector3 from = toLocal.Apply(near), along = toLocal.Apply(far) - from;
    // Seen edge-on the plane has no usable meeting point, and the division below would blow up.
    if (std::abs(along.z) < 1e-4f * along.Length()) return false;
    local = from - along * (from.z / along.z);
    return true;
  }
};

}  // namespace

bool Pointer::ToLocal(const SceneObject& object, Vector2 screenPosition, Vector2& local) {
  Vector3 point;
  if (!Ray(screenPosition).Meets(object, point)) return false;
  local = point.XY();
  return true;
}

Ref<SceneObject> Pointer::HitAt(Vector2 screenPosition) {
  const Ray ray(screenPosition);
  const auto& seen = Stage::WhatIsSeen();
  // From the last entry to the first; an object that refuses the pointer lets it through to the
  // next.
  for (auto at = seen.rbegin(); at != seen.rend(); ++at) {
    const Graphic& graphic = *at->graphic;
    // The flags may have changed without changing the picture, so they are read afresh.
    if (!graphic.isHitByPointer) continue;
    Vector3 local;
    if (!ray.Meets(*graphic.object, local) || !graphic.ContainsPoint(local.XY())) continue;
    if (at->clip != Stage::noClip && !at->clip.Contains(graphic.object->LocalToWorld(local).XY())) continue;
    if (CanvasGroup::Allow(*graphic.object, &CanvasGroup::isHitByPointer)) return graphic.object;
  }
  return {};
}

Vector2 Pointer::Position() { return Finger::all[0].Position(); }
bool Pointer::IsDown() {
  return std::any_of(Finger::all.begin(), Finger::all.end(), [](const Finger& f) { return f.IsDown(); });
}
Ref<SceneObject> Pointer::Hovered() { return Finger::all[0].Hit(); }
