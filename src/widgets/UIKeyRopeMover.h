#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A key that is thrown up on an elastic rope, which keeps it in its reach. It waits until another component
// sets `canUpdate`; a `UIRopeDrawer` draws the rope.
class UIKeyRopeMover : public Component {
 public:
  FIELDS(UIKeyRopeMover)
  FIELD(float, horizontalMin = -100, horizontalMax = 100);  // of the throw, canvas units a second
  FIELD(float, verticalMin = 200, verticalMax = 400);
  FIELD(float, gravity = 800, ropeLength = 200);
  FIELD(Ref<SceneObject>, ropeAttachPoint);
  FIELD(float, elasticity = 0.5f, drag = 0.1f);
  FIELD(Ref<SceneObject>, keyRotationAnchor);  // the part that turns with the rope
  FIELD(float, rotationOffset) = 0;
  FIELD(bool, canUpdate) = false;

  void RotateAnchor();

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  Vector2 _velocity;
};
