#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// On a tablet its canvas counts 1920 units over the height, however wide the screen is. Spare.
class ScaleCanvasToDeviceRatio : public Component {
 public:
  FIELDS(ScaleCanvasToDeviceRatio)

 protected:
  void OnStarted() override;
};
