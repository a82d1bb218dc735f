#pragma once
#include "app/FMODAudioManager.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class Button;

// How a button feels: it sinks under the finger with a click and a tick, its shadow slides beneath it, it
// springs back when it is let go, and it wobbles when the pointer comes to it. It lies beside every `Button`.
class ButtonPress : public Component,
                    public PointerEnterHandler,
                    public PointerDownHandler,
                    public PointerUpHandler {
 public:
  FIELDS(ButtonPress)
  bool mouseDown = false;
  float orgY = 0;
  Vector3 orgScale;
  Ref<SceneObject> buttonShadow;
  Vector3 shadowOrgPos, buttonOrgPos;
  FIELD(FMODAudioManager::FMODSoundEvent, customButtonSoundEvent) = FMODAudioManager::FMODSoundEvent::none;
  Ref<Button> button;

  void Setup();  // notes how it lies at rest; call it after moving the button
  void Enter();
  void Down();
  void Up();

  void OnPointerEnter(const PointerEvent&) override { Enter(); }
  void OnPointerDown(const PointerEvent&) override { Down(); }
  void OnPointerUp(const PointerEvent&) override { Up(); }

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void NoteRest();
};
