#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Throws its object up and to a side; it falls, spins, and goes when it has left the canvas. Spare.
class UIFallAndDestroy : public Component {
 public:
  FIELDS(UIFallAndDestroy)
  FIELD(float, horizontalPushMin = -100, horizontalPushMax = 100);  // canvas units a second
  FIELD(float, initialVerticalVelocityMin = 200, initialVerticalVelocityMax = 400);
  FIELD(float, gravity = 800, rotationSpeed = 90);

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  Ref<SceneObject> _canvasRect;
  Vector2 _velocity;
};
