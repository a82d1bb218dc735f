#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class Image;

// Hold to skip: three seconds of a finger on it end the whole tutorial and lead to the full main menu. It
// stands on the map of the lessons.
class HoldTrigger : public Component,
                    public PointerDownHandler,
                    public PointerUpHandler,
                    public PointerExitHandler {
 public:
  FIELDS(HoldTrigger)
  FIELD(float, holdTime) = 3;
  bool isHolding = false;
  float holdTimer = 0;      // seconds it has been held
  FIELD(Ref<Image>, fill);  // shows how much of the time is over

  void ResetHold();
  void OnHoldComplete() { TriggerAction(); }
  void TriggerAction();

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override { LetGo(event); }
  void OnPointerExit(const PointerEvent& event) override { LetGo(event); }

 protected:
  void OnUpdate() override;
  void OnDisabled() override { ResetHold(); }

 private:
  void LetGo(const PointerEvent& event);
  void Fill(float part);
  int finger = 0;  // another one changes nothing
};
