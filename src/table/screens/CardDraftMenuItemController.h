/*
 * A draft tile for spells, which fills in what the base leaves open: how the offer looks and what
 * a press does.
 */
#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "table/screens/DraftTile.h"

class Card;
class CardDraftMenuController;

// A spell that is offered.
class CardDraftMenuItemController : public DraftTile {
 public:
  FIELDS(CardDraftMenuItemController, DraftTile)
  FIELD(Ref<Card>, card);
  // Both the picture and the choice come from this one ability.
  Held<CardAbility> cardAbility;
  Ref<CardDraftMenuController> cardDraftMenuController;

  void Setup(Held<CardAbility> cardAbility);
  void Select() override;

 protected:
  Looks SetUpPicture() override;
};
