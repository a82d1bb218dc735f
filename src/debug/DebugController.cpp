/*
 * Runs an endless coroutine that hides, shows and hides each listed button in turn.
 */
#include "debug/DebugController.h"

#include "table/tavern/MenuButtonRollAnimController.h"

DESCRIBE(DebugController)

void DebugController::OnStarted() { Start(this, CoRollButtons()); }

Co DebugController::CoRollButtons() {
  // An empty list ends the coroutine, as a loop without waits would never give control back.
  while (!buttonRollAnimControllers.IsEmpty())
    for (const Ref<MenuButtonRollAnimController>& button : List(buttonRollAnimControllers)) {
      button->HideButton();
      co_await Seconds(1);
      co_await button->CoShowButton();
      co_await Seconds(2);
      co_await button->CoHideButton();
      co_await Seconds(2);
    }
}
