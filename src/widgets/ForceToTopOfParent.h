#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Puts a rectangle's upper edge at that of the canvas, once there is one above it. Its parent has no height
// and stands in the canvas's middle. Spare.
class ForceToTopOfParent : public Component {
 public:
  FIELDS(ForceToTopOfParent)
  FIELD(Ref<SceneObject>, child);  // its own object when unset
  float topPadding = 0;

  void Apply();

 protected:
  void OnStarted() override;

 private:
  Co CoApplyBelowCanvas();
};
