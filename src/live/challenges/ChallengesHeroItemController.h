#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChallengeData.h"

class Card;
class InventoryItem;
class Text;

// Whom the player plays in a challenge, and with which spells and items.
class ChallengesHeroItemController : public Component {
 public:
  FIELDS(ChallengesHeroItemController)
  FIELD(Ref<Text>, heroNameText);
  FIELD(Ref<Card>, heroCard);
  FIELD(List<Ref<Card>>, heroSpellCards);
  FIELD(List<Ref<InventoryItem>>, heroItems);

  void Setup(Held<ChallengeData> challengeData);
};

// A spell of a challenge, small: its picture alone tells it.
void ShowChallengeSpell(const Ref<Card>& card, CardAbility::CardName spell);
