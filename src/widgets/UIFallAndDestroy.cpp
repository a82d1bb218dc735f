/*
 * Moves the object by a velocity of its own, drawn at random at the start and changed by gravity
 * in each frame, and turns it about z. Once no corner lies within the canvas found among its
 * parents, it is destroyed.
 */
#include "widgets/UIFallAndDestroy.h"

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"

DESCRIBE(UIFallAndDestroy)

void UIFallAndDestroy::OnStarted() {
  _velocity = {Chance::Range(horizontalPushMin, horizontalPushMax),
               Chance::Range(initialVerticalVelocityMin, initialVerticalVelocityMax)};
  if (const Ref<Canvas> canvas = object->GetInParents<Canvas>())
    _canvasRect = canvas->object;
  else
    LogError(
        "[UIFallAndDestroy] No Canvas found in parent hierarchy. Off‐screen check will not work correctly.");
}

void UIFallAndDestroy::OnUpdate() {
  const float seconds = Clock::FrameTime();
  // Thrown up at 300 with a gravity of 800, it rises for 0.375 seconds, about 56 units.
  _velocity.y -= seconds * gravity;
  // The velocity counts canvas units, the position world units; hence the division.
  object->SetPosition(object->Position() +
                      Vector3(_velocity) * (seconds / SceneObject::canvasUnitsPerWorldUnit));
  const Vector3 angles = object->LocalAngles();
  object->SetLocalAngles({angles.x, angles.y, angles.z + seconds * rotationSpeed});
  if (!_canvasRect) return;
  const Rect seen = _canvasRect->LocalRect();
  const auto isSeen = [&](const Vector3& corner) {
    return seen.Contains(_canvasRect->WorldToLocal(corner).XY());
  };
  // The corners come in world space and are tested in the canvas's own, so its scale does not
  // matter.
  if (!object->Corners().Any(isSeen)) Destroy(object);
}
