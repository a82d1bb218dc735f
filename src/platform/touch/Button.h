#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

// Something to press. Whether it answers (`isInteractable`) is apart from whether it can be hit: a button
// that doesn't answer still keeps the pointer from what lies beneath.
class Button : public Component, public PointerClickHandler {
 public:
  Event<> onClick;
  bool IsInteractable() const { return isInteractable; }  // its own flag
  void SetInteractable(bool interactable);
  bool Answers() const;  // with its groups
  void Click();          // as if it had been pressed, when it answers

  void OnPointerClick(const PointerEvent& event) override;
  FIELDS(Button)

 private:
  FIELD(bool, isInteractable) = true;
};
