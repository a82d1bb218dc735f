/*
 * Marks the menu as opened and destroys its object at once, whichever card is passed.
 */
#include "app/CardUnlockMenuController.h"

DESCRIBE(CardUnlockMenuController)

void CardUnlockMenuController::Display(CardAbility::CardName) {
  isOpened = true;
  Destroy(object);
}
