#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

// The landlord of the main menu. He wipes a mug, looks up now and then to see who has come in, and follows
// the player's finger with his eyes. Whoever taps him is laughed at.
class Landlord : public Component, public PointerClickHandler {
 public:
  FIELDS(Landlord)
  FIELD(Ref<SceneObject>, body, head, pupils, lids, brows, mouth, laugh, mugHand, ragHand);

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  Co CoWork();
  Co CoBlink();
  Co CoLaugh();
  void ShowFace(bool isLaughing);
  Vector2 WhereToLook() const;

  Vector2 gaze;  // where he looks when no finger is down: -1 to 1 to each side, and down to up
  Vector2 look;  // on its way there
  bool isWiping = false, isLaughing = false;
  float effort = 0;  // 0 to 1, on its way to `isWiping`
  Vector2 headHome, pupilsHome, browsHome, ragHome;
};
