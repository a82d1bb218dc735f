#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// Knocks a coin of a results screen out of view: it falls, and tilts the further it has fallen.
class CoinUiFakeGravity : public Component {
 public:
  float gravity = 2200, maxFallSpeed = 4000;  // canvas units and seconds
  Vector2 horizontalSpeedRange{-600, 600}, initialUpSpeedRange{0, 250};
  float maxTiltDegrees = 18, tiltSmoothing = 12;
  float topBiasPixels = 0, extraPaddingPixels = 80;
  bool bringToFrontOnLaunch = true, disableOnFinish = true;
  Ref<Image> coinShadow;

  void Launch();
  void BringToFront();
  FIELDS(CoinUiFakeGravity)

 protected:
  void OnUpdate() override;

 private:
  Rect BoundsInCanvas() const;
  float GetVerticalProgress01() const;
  bool IsFullyOutOfCanvas() const;

  Ref<SceneObject> canvasRt;
  Vector2 velocity;
  bool active = false;
  float currentZ = 0, rotateDir = 1;
};
