#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class RectMask;

// At the start of a run a leather roll opens over the near side of the table and uncovers the hero's places.
// It does so once.
class RollUIAnimationController : public Component {
 public:
  FIELDS(RollUIAnimationController)
  FIELD(Ref<SceneObject>, RollImageBig, RollImageMedium, RollImageSmall);
  FIELD(Ref<SceneObject>, rollTransform);
  FIELD(Ref<RectMask>, mask);
  FIELD(int, rollEndPostion) = 630;
  bool isCompleted = false;

  Co CoDisplayRollAnimation();

 private:
  void ThinOut(float part);
  void Finish();
};
