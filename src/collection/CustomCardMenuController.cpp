#include "collection/CustomCardMenuController.h"

#include "collection/CustomCardMenuItemController.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/TutorialData.h"
#include "tutorial/TutorialManager.h"

DESCRIBE(CustomCardMenuController, scrollUI, closeButton)

void CustomCardMenuController::Display() {
  closeButton->onClick.Join(this, [this] { Close(); });
  for (const Held<CustomCardSetData>& set : PersistentDataManager::Instance->unlocks->customCardSets)
    Create<CustomCardMenuItemController>(setRow, scrollUI->content)->Setup(set);
  Open("CustomCardMenu", closeButton);
  if (!PersistentDataManager::Instance->generalSaveData->tutorialData->hasShownCustomCardTutorial)
    TutorialManager::Instance->DisplayCustomCardTutorial();
}
