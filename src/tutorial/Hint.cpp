#include "tutorial/Hint.h"

#include "playerdata/PersistentDataManager.h"
#include "tutorial/TutorialManager.h"

void Hint::End() {
  TutorialManager::Instance->RemoveOverlays();
  ExitState();
}

void Hint::NeverAgain(bool TutorialData::*shown) {
  (*PersistentDataManager::Instance->generalSaveData->tutorialData).*shown = true;
  PersistentDataManager::Instance->Save();
}
