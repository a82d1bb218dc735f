/*
 * Allows play again if a game is running, then destroys its own object without opening.
 */
#include "debug/DebugMenuController.h"

#include "run/GameController.h"

DESCRIBE(DebugMenuController)

void DebugMenuController::Display() {
  if (GameController::Instance) GameController::Instance->canPlay = true;
  Destroy(object);
}
