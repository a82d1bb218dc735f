#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Puts a canvas of its own at some distance before the camera and makes it as large as what the camera sees
// there: what hangs on it fills the screen, nearer or farther than the others. Spare.
class AlignWorldSpaceCanvas : public Component {
 public:
  FIELDS(AlignWorldSpaceCanvas)
  FIELD(float, distanceFromCamera) = 5;  // world units
  void AdjustCanvasSizeAndPosition();

 protected:
  void OnStarted() override { AdjustCanvasSizeAndPosition(); }
};
