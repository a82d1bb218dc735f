#pragma once
#include <functional>
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

// Which groups of pictures the scene works with. Pictures come to the graphics card when they are first
// drawn; what this adds is that a group can be given back before its scene ends. The scene loader gives all
// of them back.
class AtlasManager : public Manager<AtlasManager> {
 public:
  static inline Event<Atlas> onAtlasRegistered;
  List<Atlas> currentLoadedAtlases;  // in the order in which they were asked for

  Atlas LoadAtlasByName(const std::string& atlasName);
  void RequestAtlas(const std::string& tag, const std::function<void(Atlas)>& callback);  // spare
  Co CoUnloadAtlasByName(std::string atlasName);
  void UnloadAllAtlasses();
  FIELDS(AtlasManager)
};
