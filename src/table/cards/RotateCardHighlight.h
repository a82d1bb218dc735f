#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Material.h"
#include "platform/objects/Component.h"

class Card;

// Lets the light wander over an image as its card tilts.
class RotateCardHighlight : public Component {
 public:
  Held<Material> m;  // the material that hears of the tilt
  Ref<Card> parentCard;
  static float ClampAngle(float angle, float min, float max);
  FIELDS(RotateCardHighlight)

 protected:
  void OnUpdate() override;

 private:
  Vector2 lastRotation;
};
