#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/Highscores.h"

class Button;
class Text;

// The rows of the ascension's levels: one that was reached, with what it adds;
class AscensionMenuItemController : public Component {
 public:
  Ref<Text> ascensionText, ascensionDescText;
  Ref<SceneObject> checkmarkIcon;
  void Setup(int level, Held<AscensionHighscore> ascensionHighscore);
  FIELDS(AscensionMenuItemController)
};

// one that lies ahead;
class AscensionMenuItemLockedController : public Component {
 public:
  Ref<Text> ascensionText;
  void Setup(int level, Held<AscensionHighscore> ascensionHighscore);
  FIELDS(AscensionMenuItemLockedController)
};

// and the way into the run, with how many were begun.
class AscensionMenuPlayItemController : public Component {
 public:
  Held<AscensionHighscore> ascensionHighscore;
  Ref<Text> statsText;
  Ref<Button> playButton;
  void Setup(Held<AscensionHighscore> ascensionHighscore);
  FIELDS(AscensionMenuPlayItemController)
};
