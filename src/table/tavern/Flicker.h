#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// A light that is never quite still.
class Flicker : public Component {
 public:
  Ref<Image> lightSprite;
  bool hasMinMax = false;  // whether the numbers below are its own
  float minLow = 0.45f, minHigh = 0.8f, maxLow = 0.5f, maxHigh = 0.7f;  // alpha
  float timeMin = 0.45f, timeMax = 0.8f;
  FIELDS(Flicker)

 protected:
  void OnStarted() override;
  void OnUpdate() override;

 private:
  void Aim();
  float from = 0, to = 0, time = 0;
  double begin = 0;
  bool isFading = false;
};
