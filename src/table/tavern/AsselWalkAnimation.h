#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Now and then something small crosses the room: it slips out of its hole, walks to the other one, is gone.
// Places count from the screen's middle, so the walker hangs in an object that stands there.
class AsselWalkAnimation : public Component {
 public:
  FIELDS(AsselWalkAnimation)
  FIELD(Ref<SceneObject>, startAnchor, endAnchor, assel);

 protected:
  void OnStarted() override;

 private:
  void PutAtStart();
  Co CoWalk();
};
