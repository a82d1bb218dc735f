#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A drawing layer. The scene's menus hang below the one tagged "UICanvas"; a canvas below another one is
// drawn at the place its order says, before or after its surroundings, when `hasOwnOrder` is set. The
// outermost one takes the size of the screen, and its scale makes what is below it count in canvas units.
class Canvas : public Component {
 public:
  Canvas() : Component(Role::Canvas) {}
  int sortingOrder = 0;
  bool hasOwnOrder = false;
  void SetSortingOrder(int order);

  FIELDS(Canvas)

 protected:
  void OnCreated() override;
};

// Sets alpha and hit-testing for all that lies below it.
class CanvasGroup : public Component {
 public:
  CanvasGroup() : Component(Role::CanvasGroup) {}
  float Alpha() const { return alpha; }
  void SetAlpha(float alpha);
  bool isHitByPointer = true;   // false: the pointer passes through to what lies beneath
  bool isInteractable = true;   // false: buttons below it don't answer
  bool ignoresParents = false;  // groups above it don't count

  // Whether all groups that count for an object have the flag set: `isHitByPointer` or `isInteractable`.
  static bool Allow(const SceneObject& object, bool CanvasGroup::*flag);

  FIELDS(CanvasGroup)

 private:
  float alpha = 1;
};

// Cuts off what lies below it at its own rectangle, less the four insets.
class RectMask : public Component {
 public:
  RectMask() : Component(Role::RectMask) {}
  float left = 0, bottom = 0, right = 0, top = 0;
  void SetInsets(float left, float bottom, float right, float top);

  FIELDS(RectMask)
};
