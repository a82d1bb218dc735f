/*
 * Shows the panel of rules and keeps canPlay false from Display until a Close is accepted.
 */
#include "table/screens/TutorialMenuController.h"

#include "table/run/GameController.h"

DESCRIBE(TutorialMenuController)

void TutorialMenuController::Display() {
  GameController::Instance->canPlay = false;
  Open("TutorialMenu");
}

void TutorialMenuController::Close() {
  if (!BeginToClose()) return;
  GameController::Instance->canPlay = true;
  SlideOut();
}
