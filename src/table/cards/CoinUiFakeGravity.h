#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// Knocks a coin of a results screen out of view: it falls, and tilts the further it has fallen.
class CoinUiFakeGravity : public Component {
 public:
  FIELDS(CoinUiFakeGravity)
  FIELD(float, gravity = 2200, maxFallSpeed = 4000);  // canvas units and seconds
  FIELD(Vector2, horizontalSpeedRange){-600, 600};
  FIELD(Vector2, initialUpSpeedRange){0, 250};
  FIELD(float, maxTiltDegrees = 18, tiltSmoothing = 12);
  FIELD(float, topBiasPixels = 0, extraPaddingPixels = 80);
  FIELD(bool, bringToFrontOnLaunch = true, disableOnFinish = true);
  FIELD(Ref<Image>, coinShadow);

  void Launch();
  void BringToFront();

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
