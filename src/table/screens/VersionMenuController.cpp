/*
 * Opens the menu with its store button and, on closing, lets a waiting run go on.
 */
#include "table/screens/VersionMenuController.h"

#include "platform/device/Device.h"
#include "platform/touch/Button.h"
#include "table/run/GameController.h"

DESCRIBE(VersionMenuController)

void VersionMenuController::Display() {
  storeButton->onClick.Join(this, [this] { GoToStore(); });
  Open("VersionMenu");
}

void VersionMenuController::GoToStore() {
  if (Answers()) Device::OpenAddress(storeAddress);
  Close();
}

void VersionMenuController::Close() {
  if (!BeginToClose()) return;
  // The menu can also open without a run, where there is nothing to release.
  if (GameController::Instance) GameController::Instance->canPlay = true;
  SlideOut();
}
