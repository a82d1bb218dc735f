#include "widgets/UIKeyRopeMover.h"

#include <cmath>
#include <numbers>

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"

DESCRIBE(UIKeyRopeMover)

void UIKeyRopeMover::OnStarted() {
  _velocity = {Chance::Range(horizontalMin, horizontalMax), Chance::Range(verticalMin, verticalMax)};
}

void UIKeyRopeMover::OnUpdate() {
  if (!canUpdate || !ropeAttachPoint) return;
  const float seconds = Clock::FrameTime();
  _velocity.y -= seconds * gravity;
  Vector2 key = object->AnchoredPosition() + _velocity * seconds;

  // When the rope goes taut the key stays on it, and part of its speed is thrown back.
  const Vector3 attached = ropeAttachPoint->Position();
  const Ref<SceneObject> parent = object->Parent();
  const Vector2 from = (parent ? parent->WorldToLocal(attached) : attached).XY(), way = key - from;
  if (way.Length() > ropeLength) {
    const Vector2 outwards = way / way.Length();
    key = from + outwards * ropeLength;
    const float speed = _velocity.x * outwards.x + _velocity.y * outwards.y;
    _velocity -= outwards * (speed * (1 + elasticity));
  }
  _velocity = _velocity * Clamp01(1 - seconds * drag);
  object->SetAnchoredPosition(key);
  RotateAnchor();
}

// The angle counts from straight up, with the clock, and is set against it: a part that shall lean with the
// rope hangs in a mirrored object.
void UIKeyRopeMover::RotateAnchor() {
  if (!keyRotationAnchor) return;
  const Vector3 way = object->Position() - ropeAttachPoint->Position();
  const float angle = std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>;
  keyRotationAnchor->SetLocalAngles({0, 0, angle + rotationOffset});
}
