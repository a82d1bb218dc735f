#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "table/screens/RunMenu.h"

class Button;
class Image;
class Text;

// The banner between two decks of a run: how many are behind the hero. The run's end waits for it.
class RoundResultMenuController : public RunMenu {
 public:
  FIELDS(RoundResultMenuController)
  FIELD(Ref<Text>, resultText);
  FIELD(Ref<Image>, bannerImg, modeIcon);
  FIELD(Ref<Button>, continueButton);
  FIELD(Atlas, menuAtlas);

  void Display() override;
  void Continue();
};
