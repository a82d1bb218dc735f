#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/Highscores.h"

class Button;
class Text;

// The rows of the ascension's levels: one that was reached, with what it adds;
class AscensionMenuItemController : public Component {
 public:
  FIELDS(AscensionMenuItemController)
  FIELD(Ref<Text>, ascensionText, ascensionDescText);
  FIELD(Ref<SceneObject>, checkmarkIcon);
  void Setup(int level, Held<AscensionHighscore> ascensionHighscore);
};

// one that lies ahead;
class AscensionMenuItemLockedController : public Component {
 public:
  FIELDS(AscensionMenuItemLockedController)
  FIELD(Ref<Text>, ascensionText);
  void Setup(int level, Held<AscensionHighscore> ascensionHighscore);
};

// and the way into the run, with how many were begun.
class AscensionMenuPlayItemController : public Component {
 public:
  FIELDS(AscensionMenuPlayItemController)
  Held<AscensionHighscore> ascensionHighscore;
  FIELD(Ref<Text>, statsText);
  FIELD(Ref<Button>, playButton);
  void Setup(Held<AscensionHighscore> ascensionHighscore);
};
