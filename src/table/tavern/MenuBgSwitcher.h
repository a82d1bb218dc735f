#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// In a run, a menu's background is made of the wood of the run's tavern.
class MenuBgSwitcher : public Component {
 public:
  FIELDS(MenuBgSwitcher)
  FIELD(Ref<Image>, topBg, middleBg, bottomBg);
  FIELD(Atlas, menuBgAtlas);

 protected:
  void OnStarted() override;
};
