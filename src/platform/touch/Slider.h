#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

// A value between two bounds, set with the finger. It says `onChanged` only when the player moved it, and
// `onReleased` when his finger leaves it. One with two places is a switch: any tap changes it.
class Slider : public Component, public PointerDownHandler, public PointerUpHandler, public DragHandler {
 public:
  FIELDS(Slider)
  FIELD(float, min = 0, max = 1);
  FIELD(bool, isWhole) = false;
  Event<float> onChanged;
  Event<> onReleased;
  float Value() const { return value; }
  void SetValue(float value);  // silent

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 protected:
  void OnStarted() override;

 private:
  const SceneObject& Track() const;  // the handle's parent: it may have less room than the whole slider
  void Follow(const PointerEvent& event);
  void Change(float to);
  FIELD(float, value) = 0;
  FIELD(Ref<SceneObject>, handle, filled);  // moved along the width of their parents
  float grabbedBeside = 0;                  // the finger's distance from the middle of the handle it took
  bool isUnmoved = false;                   // the finger on it has changed nothing so far
};
