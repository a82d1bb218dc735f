#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChallengeData.h"

class Card;
class Text;

// The five bosses of a boss rush: each game has one more of them than the last.
class ChallengesBossItemController : public Component {
 public:
  FIELDS(ChallengesBossItemController)
  FIELD(Ref<Text>, headlineText);
  FIELD(List<Ref<Card>>, bossCards);

  void Setup(Held<ChallengeData> challengeData);
};
