#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A drawing layer. The scene's menus hang below the one tagged "UICanvas"; a canvas below another one is
// drawn at the place its order says, before or after its surroundings, when `hasOwnOrder` is set. The
// outermost one takes the size of the screen, and its scale makes what is below it count in canvas units.
class Canvas : public Component {
 public:
  FIELDS(Canvas)
  Canvas() : Component(Role::Canvas) {}
  FIELD(int, sortingOrder) = 0;
  FIELD(bool, hasOwnOrder) = false;
  void SetSortingOrder(int order);

 protected:
  void OnCreated() override;
};

// Sets alpha and hit-testing for all that lies below it.
class CanvasGroup : public Component {
 public:
  FIELDS(CanvasGroup)
  CanvasGroup() : Component(Role::CanvasGroup) {}
  float Alpha() const { return alpha; }
  void SetAlpha(float alpha);
  FIELD(bool, isHitByPointer) = true;   // false: the pointer passes through to what lies beneath
  FIELD(bool, isInteractable) = true;   // false: buttons below it don't answer
  FIELD(bool, ignoresParents) = false;  // groups above it don't count

  // Whether all groups that count for an object have the flag set: `isHitByPointer` or `isInteractable`.
  static bool Allow(const SceneObject& object, bool CanvasGroup::*flag);

 private:
  FIELD(float, alpha) = 1;
};

// Cuts off what lies below it at its own rectangle, less the four insets.
class RectMask : public Component {
 public:
  FIELDS(RectMask)
  RectMask() : Component(Role::RectMask) {}
  FIELD(float, left = 0, bottom = 0, right = 0, top = 0);
  void SetInsets(float left, float bottom, float right, float top);
};
