/*
 * Asks the player nothing: displaying it sets both flags, confirmed and done, and destroys its own
 * object at once.
 */
#include "spells/PlayerDeathWarningMenuController.h"

#include "platform/Button.h"
#include "platform/Image.h"
#include "platform/Text.h"

DESCRIBE(PlayerDeathWarningMenuController, confirmButton, cancleButton, descText, deathWarningImagePrefab)

void PlayerDeathWarningMenuController::Display(bool) {
  hasConfirmed = isDone = true;
  Destroy(object);
}
void PlayerDeathWarningMenuController::OnStarted() {}
