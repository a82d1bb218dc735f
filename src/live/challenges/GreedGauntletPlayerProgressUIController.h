#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;

// What the player has collected, above the game that he plays next. `ChallengesGoldProgressItemController`
// fills it.
class GreedGauntletPlayerProgressUIController : public Component {
 public:
  FIELDS(GreedGauntletPlayerProgressUIController)
  FIELD(Ref<Text>, goldText);
};
