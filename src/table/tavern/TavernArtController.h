#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Places what stands about in a tavern by the shape of the screen: a tablet shows more to both sides, a short
// phone less of the room's height.
class TavernArtController : public Component {
 public:
  FIELDS(TavernArtController)
  FIELD(Ref<SceneObject>, rightSideObjects, leftSideObjects);

 protected:
  void OnStarted() override;

 private:
  void Fit();
  Vector2 moved;  // aside and up, so far
};
