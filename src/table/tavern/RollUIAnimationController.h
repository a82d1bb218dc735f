#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class RectMask;

// At the start of a run a leather roll opens over the near side of the table and uncovers the hero's places.
// It does so once.
class RollUIAnimationController : public Component {
 public:
  Ref<SceneObject> RollImageBig, RollImageMedium, RollImageSmall;
  Ref<SceneObject> rollTransform;
  Ref<RectMask> mask;
  int rollEndPostion = 630;
  bool isCompleted = false;

  Co CoDisplayRollAnimation();
  FIELDS(RollUIAnimationController)

 private:
  void ThinOut(float part);
  void Finish();
};
