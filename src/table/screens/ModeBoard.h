#pragma once
#include <string>

#include "gamedata/GameMode.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// A board with the sign of a way to play, nailed to the list: of one of two woods, by chance.
class ModeBoard : public Component {
 public:
  FIELDS(ModeBoard)
  FIELD(Ref<Image>, bannerImg, modeIcon);
  FIELD(Ref<SceneObject>, nailBanner0, nailBanner1_0, nailBanner1_1);
  FIELD(Atlas, menuAtlas);

 protected:
  void ShowBoard(GameMode::Mode mode);
  void ShowBoard(const std::string& sign);  // by the name of its picture
};
