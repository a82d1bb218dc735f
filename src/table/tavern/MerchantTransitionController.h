#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// A curtain in four pieces that closes over the screen, so that the shop can change unseen, and opens again.
// The shop finds it by the tag "merchantTransition" and waits for both ways.
class MerchantTransitionController : public Component {
 public:
  FIELDS(MerchantTransitionController)
  FIELD(Ref<Image>, upperLeft, upperRight, lowerLeft, lowerRight, overlay);
  Vector2 positionUpperLeft, positionUpperRight, positionLowerLeft, positionLowerRight;  // when it is closed
  float screenX = 0;  // the closed width of each piece

  void Display();
  void SetOpen();
  Co CoMoveIn();
  Co CoMoveOut();
  Co CoDisplay();  // closes and opens

 protected:
  void OnStarted() override { Display(); }

 private:
  void Halt();
};
