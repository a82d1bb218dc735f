#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// A button of the main menu that lies rolled up and is unrolled sideways: the right column to the left, the
// left one to the right.
class MenuButtonRollAnimController : public Component {
 public:
  FIELDS(MenuButtonRollAnimController)
  FIELD(Ref<Image>, maskImg, rollImage);  // what uncovers the button; the roll at its edge
  FIELD(Atlas, menuAtlas);
  FIELD(float, animLengthShow = 0.8f, animLengthHide = 0.7f);
  FIELD(bool, isRightSide) = false;

  void HideButton();  // at once
  void ShowButton();  // spare
  Co CoShowButton();  // begins and ends; the roll goes on
  Co CoHideButton();

 protected:
  void OnStarted() override { HideButton(); }

 private:
  void ShowRoll(const char* thickness);
};
