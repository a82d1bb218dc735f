#include "platform/touch/Pointer.h"

#include <algorithm>
#include <deque>

#include "platform/base/Clock.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Screen.h"
#include "platform/drawing/Seen.h"
#include "platform/touch/Finger.h"

namespace {

Vector3 Cross(const Vector3& a, const Vector3& b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

// What is seen at one screen point: a line from the camera.
class Ray {
 public:
  explicit Ray(Vector2 screen) : from(Screen::ToWorld(screen, 0)), along(Screen::ToWorld(screen, 1) - from) {}

  // Where it meets an object's plane, in the object's own space. Hundreds are asked for one touch, so this
  // does without the inverse of their transforms.
  bool Meets(const Matrix& toWorld, Vector2& local) const {
    const float(&m)[12] = toWorld.m;
    const Vector3 x(m[0], m[1], m[2]), y(m[3], m[4], m[5]), origin(m[9], m[10], m[11]);
    const Vector3 normal = Cross(x, y);
    const float area = Dot(normal, normal), facing = Dot(normal, along);
    if (facing * facing <= 1e-8f * area * Dot(along, along)) return false;  // from its edge, or shrunk away
    const Vector3 at = from + along * (Dot(normal, origin - from) / facing) - origin;
    local = {Dot(Cross(at, y), normal) / area, Dot(Cross(x, at), normal) / area};
    return true;
  }

 private:
  Vector3 from, along;
};

}  // namespace

bool Pointer::ToLocal(const SceneObject& object, Vector2 screenPosition, Vector2& local) {
  return Ray(screenPosition).Meets(object.ToWorld(), local);
}

Ref<SceneObject> Pointer::HitAt(Vector2 screenPosition) {
  const Ray ray(screenPosition);
  const auto& seen = WhatIsSeen();
  for (auto at = seen.rbegin(); at != seen.rend(); ++at) {
    const Graphic& graphic = *at->graphic;
    // The flags may have changed without changing the picture, so they are read afresh.
    if (!graphic.isHitByPointer) continue;
    Vector2 local;
    if (!ray.Meets(graphic.object->ToWorld(), local) || !graphic.ContainsPoint(local)) continue;
    if (at->clip != Seen::noClip && !at->clip.Contains(graphic.object->LocalToWorld(local).XY())) continue;
    if (CanvasGroup::Allow(*graphic.object, &CanvasGroup::isHitByPointer)) return graphic.object;
  }
  return {};
}

// ---------------------------------------------------------------- what was there before

namespace {

struct Place {  // of something that could be hit
  Ref<SceneObject> object;
  Matrix toWorld;
  Rect rect, clip;

  float Moved() const {  // since then, in screen points
    return (Screen::FromWorld(toWorld.Apply({})) - Screen::FromWorld(object->Position())).Length();
  }
};
struct Moment {
  Clock::Micros time;
  std::vector<Place> places;  // from the back to the front
};
std::deque<Moment> moments;

const Moment& AQuarterSecondAgo() {
  while (moments.size() > 1 && moments[1].time <= Clock::Now() - Clock::ToMicros(0.25)) moments.pop_front();
  return moments.front();
}

const Place* HitIn(const Moment& moment, Vector2 screenPosition) {
  const Ray ray(screenPosition);
  for (auto at = moment.places.rbegin(); at != moment.places.rend(); ++at) {
    Vector2 local;
    if (ray.Meets(at->toWorld, local) && at->rect.Contains(local) &&
        at->clip.Contains(at->toWorld.Apply(local).XY()))
      return &*at;
  }
  return nullptr;
}

}  // namespace

void Pointer::Remember() {
  if (!Clock::IsTime(Clock::calm)) return;
  Moment last{Clock::Now() - Clock::ToMicros(Clock::FrameTime()), {}};
  for (const Seen& seen : WhatIsSeen()) {
    const Ref<SceneObject> object = seen.graphic->object;
    if (seen.graphic->isHitByPointer && CanvasGroup::Allow(*object, &CanvasGroup::isHitByPointer))
      last.places.push_back({object, object->ToWorld(), object->LocalRect(), seen.clip});
  }
  moments.push_back(std::move(last));
  AQuarterSecondAgo();
}

void Pointer::Forget() { moments.clear(); }

bool Pointer::WasHitAt(Vector2 screenPosition, const SceneObject& object) {
  if (moments.empty()) return true;
  const Moment& then = AQuarterSecondAgo();
  constexpr float sway = 50;  // what swings or breathes lies still enough
  for (const float x : {0.0f, -sway, sway})
    for (const float y : {0.0f, -sway, sway})
      if (const Place* const hit = HitIn(then, screenPosition + Vector2(x, y)))
        if (hit->object && hit->object->IsBelow(object) && hit->Moved() <= sway) return true;
  return false;
}

Vector2 Pointer::Position() { return Finger::all[0].Position(); }
bool Pointer::IsDown() {
  return std::any_of(Finger::all.begin(), Finger::all.end(), [](const Finger& f) { return f.IsDown(); });
}
Ref<SceneObject> Pointer::Hovered() { return Finger::all[0].Hit(); }
