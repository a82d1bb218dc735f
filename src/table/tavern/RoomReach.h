#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A room hangs from the top of the screen. On a very tall one it grows until it reaches down behind the table,
// on a wide one until it reaches both sides. Who shrinks what it hangs in lets it measure again.
class RoomReach : public Component {
 public:
  FIELDS(RoomReach)
  FIELD(Ref<SceneObject>, table);
  FIELD(float, width = 1500, height = 960);  // of the part that must be whole
  void Fit();

 protected:
  void OnStarted() override;

 private:
  float usual = 1;
};
