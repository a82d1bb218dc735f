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
  Ref<Text> headlineText;
  Ref<SceneObject> progressMaskTavern, progressMaskPlayer;
  List<Ref<GreedGauntletTavernProgressUIController>> tavernProgressItems;
  List<Ref<GreedGauntletPlayerProgressUIController>> playerProgressItems;

  void Setup(Held<ChallengeData> challengeData);
  FIELDS(ChallengesGoldProgressItemController)
};
