#pragma once
#include "gamedata/CardAbility.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Card;
class Text;

// A spell of the hero, with what it does. Those that have already come up in this deck are dim.
class InventoryMenuItemController : public Component {
 public:
  FIELDS(InventoryMenuItemController)
  FIELD(Ref<Card>, spellCard);
  FIELD(Ref<Text>, nameText, spellDescText);

  void Setup(CardAbility::CardName spellCardName, bool wasOpenedFromDraft);
};
