/*
 * Sets `card` to what lies under the pressed area, then lets `ToolTipButton` handle the press.
 */
#include "table/cards/DropAreaToolTip.h"

#include "platform/drawing/Image.h"
#include "table/board/Card.h"

DESCRIBE(DropAreaToolTip)

void DropAreaToolTip::OnPointerDown(const PointerEvent& event) {
  const Ref<Image> area = event.hit->Get<Image>();
  // Otherwise the second look would find the area again.
  area->isHitByPointer = false;
  const Ref<SceneObject> beneath = Pointer::HitAt(event.position);
  area->isHitByPointer = true;
  card = beneath ? beneath->GetInParents<Card>() : nullptr;
  ToolTipButton::OnPointerDown(event);
}
