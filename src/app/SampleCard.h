#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class HungryBox;

// A card to play with on the first screen: it is dealt, tilts under the finger while it is dragged, flips
// when it is tapped, and crumbles when it is dropped into the hungry box.
class SampleCard : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerClickHandler,
                   public DragHandler {
 public:
  Ref<SceneObject> front, back, shadow;
  float dealtAfter = 0;  // seconds
  FIELDS(SampleCard)

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  Co CoDeal();
  Co CoFlip();
  Co CoBeEaten(Ref<HungryBox> box);
  void Lift(bool isUp);
  void ShowSide(bool isFront);

  Vector3 home, homeAngles, finger;
  bool isHeld = false, isBusy = false, isFront = false;
};
