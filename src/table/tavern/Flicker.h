#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// A light that is never quite still.
class Flicker : public Component {
 public:
  FIELDS(Flicker)
  Ref<Image> lightSprite;
  FIELD(bool, hasMinMax) = false;  // whether the numbers below are its own
  FIELD(float, minLow = 0.45f, minHigh = 0.8f, maxLow = 0.5f, maxHigh = 0.7f);  // alpha
  FIELD(float, timeMin = 0.45f, timeMax = 0.8f);

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  void Aim();
  float from = 0, to = 0, time = 0;
  double begin = 0;
  bool isFading = false;
};
