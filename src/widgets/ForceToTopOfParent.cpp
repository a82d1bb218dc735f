/*
 * Waits frame by frame for a canvas above the object, then sets child's top edge half the canvas's
 * height above its parent's top.
 */
#include "widgets/ForceToTopOfParent.h"

#include "platform/drawing/Canvas.h"

DESCRIBE(ForceToTopOfParent)

static Ref<Canvas> CanvasAbove(const SceneObject& object) {
  const Ref<SceneObject> parent = object.Parent();
  return parent ? parent->GetInParents<Canvas>() : Ref<Canvas>();
}

void ForceToTopOfParent::OnStarted() { Start(this, CoApplyBelowCanvas()); }

Co ForceToTopOfParent::CoApplyBelowCanvas() {
  while (!CanvasAbove(*object)) co_await NextFrame();
  Apply();
}

void ForceToTopOfParent::Apply() {
  if (!child) child = object;
  const Ref<Canvas> canvas = CanvasAbove(*object);
  if (!canvas || !child->Parent()) return;
  topPadding = -canvas->object->Size().y / 2;
  child->SetAnchors({0.5f, 1}, {0.5f, 1});
  // With a canvas 800 high, a child of 100 and a pivot of 0.5, y is 400 - 50 = 350.
  child->SetAnchoredPosition({0, -topPadding - child->Size().y * (1 - child->Pivot().y)});
}
