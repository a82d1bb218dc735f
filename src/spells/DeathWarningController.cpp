/*
 * Answers a death warning check with false at once, whatever the card.
 */
#include "spells/DeathWarningController.h"

DESCRIBE(DeathWarningController)

Co DeathWarningController::CoCheckForDeathWarning(std::function<void(bool)> callback, Ref<Card>) {
  callback(false);
  co_return;
}
