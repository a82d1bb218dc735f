#include "table/screens/TutorialMenuController.h"

#include "platform/touch/Button.h"
#include "table/run/GameController.h"

DESCRIBE(TutorialMenuController, closeButton)

void TutorialMenuController::Display() {
  GameController::Instance->canPlay = false;
  closeButton->onClick.Join(this, [this] { Close(); });
  Open("TutorialMenu", closeButton);
}

void TutorialMenuController::Close() {
  if (!BeginToClose()) return;
  GameController::Instance->canPlay = true;
  SlideOut();
}
