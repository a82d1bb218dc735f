#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

// Logs which groups of pictures `AtlasManager` takes in, and who uses the chosen ones in the frames after.
class AtlasLoadLogger : public Component {
 public:
  FIELDS(AtlasLoadLogger)
  FIELD(List<std::string>, scanAtlasNames){"MapAtlas"};
  FIELD(int, scanFramesAfterRegister) = 10;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnAtlasRegistered(const Atlas& atlas);
  Co CoTrackAtlasUsers(Atlas atlas, int frames);  // at least one
};
