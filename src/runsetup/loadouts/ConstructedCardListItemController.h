#pragma once
#include "gamedata/CardAbility.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Card;
class CardConstructedMenuController;

// A spell on offer in the editor: a tap puts it into the loadout, and another one takes it out.
class ConstructedCardListItemController : public Component {
 public:
  FIELDS(ConstructedCardListItemController)
  FIELD(Ref<Card>, card);
  Held<CardAbility> cardAbility;
  Ref<CardConstructedMenuController> cardConstructedMenu;

  void Setup(Ref<CardConstructedMenuController> menu, Held<CardAbility> cardAbility);
  void ShowCard(bool isShown);  // its place stays
  void ToggleCard();
};
