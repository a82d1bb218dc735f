#pragma once
#include "gamedata/CardAbility.h"
#include "platform/base/Fields.h"
#include "runsetup/loadouts/LoadoutSlot.h"

class CardConstructedMenuController;

std::string NameOfSpell(const CardAbility& cardAbility);

// A slot of the spell editor: a tap takes its spell out, but never the hero's own.
class CardConstructedMenuItemController : public LoadoutSlot {
 public:
  FIELDS(CardConstructedMenuItemController, LoadoutSlot)
  FIELD(Ref<Text>, cardNameText);
  Held<CardAbility> cardAbility;  // none: it is empty
  Ref<CardConstructedMenuController> constructedMenu;

  void Setup(Ref<CardConstructedMenuController> constructedMenu);
  void Take(Held<CardAbility> cardAbility);
  void UpdateItem();
  void Bounce();
  void Select();
};
