#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

// Hold to skip: three seconds of a finger on it end the tutorial's introduction and lead to the main menu.
class HoldTrigger : public Component,
                    public PointerDownHandler,
                    public PointerUpHandler,
                    public PointerExitHandler {
 public:
  float holdTime = 3;
  bool isHolding = false;
  float holdTimer = 0;  // seconds it has been held

  void ResetHold();
  void OnHoldComplete() { TriggerAction(); }
  void TriggerAction();

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent&) override { ResetHold(); }
  void OnPointerExit(const PointerEvent&) override { ResetHold(); }
  FIELDS(HoldTrigger)

 protected:
  void OnUpdate() override;
  void OnDisabled() override { ResetHold(); }
};
