#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Whenever its object's children change, one element moves in front of its brothers. Spare.
class KeepChildOnTop : public Component {
 public:
  FIELDS(KeepChildOnTop)
  FIELD(Ref<SceneObject>, elementToKeepOnTop);  // its own object when unset

 protected:
  void OnStarted() override;
  void OnChildrenChanged() override;
};
