/*
 * Fits the outermost canvas to the screen, tells Stage when order, alpha or insets change, and
 * finds out whether the groups above an object allow it something.
 */
#include "platform/drawing/Canvas.h"

#include "platform/drawing/Screen.h"
#include "platform/objects/Stage.h"

DESCRIBE(Canvas)
DESCRIBE(CanvasGroup)
DESCRIBE(RectMask)

void Canvas::OnCreated() {
  if (const Ref<SceneObject> parent = object->Parent(); parent && parent->GetInParents<Canvas>()) return;
  const auto fillScreen = [this] { object->SetSize(Screen::Size()); };
  object->SetLocalScale(1 / SceneObject::canvasUnitsPerWorldUnit);
  fillScreen();
  Screen::onResized.Join(this, fillScreen);
}

void Canvas::SetSortingOrder(int order) {
  sortingOrder = order;
  hasOwnOrder = true;
  Stage::PictureChanged();
}

void CanvasGroup::SetAlpha(float to) {
  if (to == alpha) return;
  alpha = to;
  Stage::PictureChanged();
}

// Climbs from the nearest group outwards. A disabled group neither forbids nor stops the climb; an
// enabled one with `ignoresParents` stops it after its own flag was asked. Without groups the
// answer is true.
bool CanvasGroup::Allow(const SceneObject& object, bool CanvasGroup::*flag) {
  for (Ref<CanvasGroup> group = object.GetInParents<CanvasGroup>(); group;) {
    if (group->IsEnabled() && !((*group).*flag)) return false;
    const Ref<SceneObject> above = group->object->Parent();
    if ((group->IsEnabled() && group->ignoresParents) || !above) break;
    group = above->GetInParents<CanvasGroup>();
  }
  return true;
}

void RectMask::SetInsets(float l, float b, float r, float t) {
  left = l, bottom = b, right = r, top = t;
  Stage::PictureChanged();
}
