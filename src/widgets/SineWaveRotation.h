#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Lets a card sway gently, so that it looks held. Menus switch it with `canRotate`.
class SineWaveRotation : public Component {
 public:
  FIELDS(SineWaveRotation)
  Ref<SceneObject> targetRect;
  FIELD(float, minX = -8, maxX = 8, minY = -8, maxY = 8);  // degrees
  FIELD(float, speedX = 0.8f, speedY = 1);                 // radians a second
  float timeOffsetX = 0, timeOffsetY = 0;
  FIELD(bool, canRotate) = false;

 protected:
  void OnStarted() override;
  void OnUpdate() override;
};
