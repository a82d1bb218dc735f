#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// A button of the main menu that lies rolled up and is unrolled sideways: the right column to the left, the
// left one to the right.
class MenuButtonRollAnimController : public Component {
 public:
  Ref<Image> maskImg, rollImage;  // what uncovers the button; the roll at its edge
  Atlas menuAtlas;
  float animLengthShow = 0.8f, animLengthHide = 0.7f;
  bool isRightSide = false;

  void HideButton();  // at once
  void ShowButton();  // spare
  Co CoShowButton();  // begins and ends; the roll goes on
  Co CoHideButton();
  FIELDS(MenuButtonRollAnimController)

 protected:
  void OnStarted() override { HideButton(); }

 private:
  void ShowRoll(const char* thickness);
};
