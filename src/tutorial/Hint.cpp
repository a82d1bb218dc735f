/*
 * Closes a hint, and records in the saved player data that it was shown.
 */
#include "tutorial/Hint.h"

#include "playerdata/Player.h"
#include "tutorial/TutorialManager.h"

void Hint::End() {
  TutorialManager::Instance->RemoveOverlays();
  ExitState();
}

void Hint::NeverAgain(bool TutorialData::*shown) {
  (*Records().tutorialData).*shown = true;
  Player().Save();
}
