#pragma once
#include <string>

#include "platform/drawing/Sprite.h"
#include "platform/objects/SceneObject.h"

// Writes to the log which images show pictures of a group, switched off ones included: for whoever wonders
// why a scene needs it.
class AtlasUsageFinder {
 public:
  static void DumpUsersOfAtlas_InstanceMatch(const Atlas& atlas);
  static std::string GetFullPath(const Ref<SceneObject>& object);  // "Root/Panel/Icon"
};
