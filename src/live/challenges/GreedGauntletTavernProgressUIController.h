#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// A game of the greed gauntlet and the gold it asks for. `ChallengesGoldProgressItemController` fills it.
class GreedGauntletTavernProgressUIController : public Component {
 public:
  FIELDS(GreedGauntletTavernProgressUIController)
  FIELD(Ref<Text>, goldText);
  FIELD(Ref<Image>, checkMarkIcon, tavernIcon);
};
