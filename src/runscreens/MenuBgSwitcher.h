#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"
#include "platform/Sprite.h"

class Image;

// In a run, a menu's background is made of the wood of the run's tavern.
class MenuBgSwitcher : public Component {
 public:
  Ref<Image> topBg, middleBg, bottomBg;
  Atlas menuBgAtlas;
  FIELDS(MenuBgSwitcher)

 protected:
  void OnStarted() override;
};
