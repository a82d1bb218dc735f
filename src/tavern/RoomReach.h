#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A room hangs from the top of the screen. On a very tall one it grows until it reaches down behind the table.
class RoomReach : public Component {
 public:
  Ref<SceneObject> table;
  float height = 960;  // of the part that must be whole
  FIELDS(RoomReach)

 protected:
  void OnStarted() override;
};
