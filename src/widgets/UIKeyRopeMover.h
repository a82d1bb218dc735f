#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A key that is thrown up on an elastic rope, which keeps it in its reach. It waits until another component
// sets `canUpdate`; a `UIRopeDrawer` draws the rope.
class UIKeyRopeMover : public Component {
 public:
  float horizontalMin = -100, horizontalMax = 100;  // of the throw, canvas units a second
  float verticalMin = 200, verticalMax = 400;
  float gravity = 800, ropeLength = 200;
  Ref<SceneObject> ropeAttachPoint;
  float elasticity = 0.5f, drag = 0.1f;
  Ref<SceneObject> keyRotationAnchor;  // the part that turns with the rope
  float rotationOffset = 0;
  bool canUpdate = false;

  void RotateAnchor();
  FIELDS(UIKeyRopeMover)

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  Vector2 _velocity;
};
