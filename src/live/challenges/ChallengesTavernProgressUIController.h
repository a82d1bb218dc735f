#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// One game of a challenge: whether it was won, lost, or both, one after the other.
// `ChallengesProgressItemController` fills it.
class ChallengesTavernProgressUIController : public Component {
 public:
  FIELDS(ChallengesTavernProgressUIController)
  FIELD(Ref<Image>, checkMarkIcon, failIcon, tavernIcon);
};
