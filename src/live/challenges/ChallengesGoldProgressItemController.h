#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChallengeData.h"

class GreedGauntletPlayerProgressUIController;
class GreedGauntletTavernProgressUIController;
class Text;

// The gold that the games of a greed gauntlet ask for, and what the player has of it.
class ChallengesGoldProgressItemController : public Component {
 public:
  FIELDS(ChallengesGoldProgressItemController)
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<SceneObject>, progressMaskTavern, progressMaskPlayer);
  FIELD(List<Ref<GreedGauntletTavernProgressUIController>>, tavernProgressItems);
  FIELD(List<Ref<GreedGauntletPlayerProgressUIController>>, playerProgressItems);

  void Setup(Held<ChallengeData> challengeData);
};
