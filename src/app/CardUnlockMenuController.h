#pragma once
#include "app/Menu.h"
#include "board/CardAbility.h"

// Shows a spell card that the player has just got, in a pack that he tears open. For now it ends at once.
class CardUnlockMenuController : public Menu {
 public:
  bool isOpened = false;  // the player has torn it open
  void Display(CardAbility::CardName spellCardName);
  FIELDS(CardUnlockMenuController)
};
