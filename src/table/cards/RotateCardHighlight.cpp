/*
 * Passes the tilt of the parent card to a material, frame by frame. A material set from outside is
 * kept; otherwise that of the image beside it is taken.
 */
#include "table/cards/RotateCardHighlight.h"

#include <cmath>

#include "platform/drawing/Image.h"
#include "platform/objects/Stage.h"
#include "table/board/Card.h"

DESCRIBE(RotateCardHighlight)

float RotateCardHighlight::ClampAngle(float angle, float min, float max) {
  // 350 becomes -10, and 200 becomes -160, which the clamp then cuts to `min`.
  angle = std::fmod(angle, 360.0f);
  if (angle > 180) angle -= 360;
  if (angle <= -180) angle += 360;
  return Clamp(angle, min, max);
}

void RotateCardHighlight::OnUpdate() {
  if (!m) {
    if (const Ref<Image> image = Get<Image>()) m = image->GetMaterial();
    return;
  }
  if (!parentCard) parentCard = object->GetInParents<Card>();
  if (!parentCard) return;
  const Vector3 angles = parentCard->object->LocalAngles();
  const Vector2 rotation{ClampAngle(angles.x, -90, 90) / 40, ClampAngle(angles.y, -90, 90) / 40};
  // A card at rest asks for no new picture.
  if (rotation == lastRotation) return;
  lastRotation = rotation;
  m->SetVector("_Rotation", rotation);
  Stage::PictureChanged();
}
