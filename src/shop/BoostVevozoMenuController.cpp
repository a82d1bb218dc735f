/*
 * Marks the menu as done and destroys its object, showing nothing.
 */
#include "shop/BoostVevozoMenuController.h"

DESCRIBE(BoostVevozoMenuController)

void BoostVevozoMenuController::Display() {
  isDone = true;
  Destroy(object);
}
