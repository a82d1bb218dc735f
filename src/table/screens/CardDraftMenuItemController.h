#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "table/screens/DraftTile.h"

class Card;
class CardDraftMenuController;

// A spell that is offered.
class CardDraftMenuItemController : public DraftTile {
 public:
  Ref<Card> card;
  Held<CardAbility> cardAbility;
  Ref<CardDraftMenuController> cardDraftMenuController;

  void Setup(Held<CardAbility> cardAbility);
  void Select() override;
  FIELDS(CardDraftMenuItemController)

 protected:
  Looks SetUpPicture() override;
};
