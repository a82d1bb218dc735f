#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// The cross over a spell or an item that the player may give up: faint, or bold when it is chosen.
class ChallengesRemoveIconController : public Component {
 public:
  FIELDS(ChallengesRemoveIconController)
  FIELD(Ref<Image>, xIcon);
  Vector3 orgScale;  // of what the cross lies on
  bool isActive = false;

  void Toggle(bool isActive);

 protected:
  void OnCreated() override;
};
