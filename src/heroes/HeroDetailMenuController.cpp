#include "heroes/HeroDetailMenuController.h"

#include "heroes/HeroProgressDetailItemController.h"
#include "heroes/HeroProgressSlotUIController.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "table/cards/HeroViews.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

DESCRIBE(HeroDetailMenuController, headlineText, heroProgressDetailItemController, scrollUI, closeButton,
         areaCloseButton)

void HeroDetailMenuController::Display(Held<HeroData> heroData, Held<HeroProgressionData> progression,
                                       Ref<SceneObject> last) {
  lastOpenedMenu = std::move(last);
  closeButton->onClick.Join(this, [this] { Close(); });
  areaCloseButton->onClick.Join(this, [this] { Close(); });
  headlineText->SetText(NameOfHero(heroData->heroName));
  heroProgressDetailItemController->Setup(heroData, progression);
  slotProgressTransform = heroProgressDetailItemController->heroProgressSlotUIController->object;
  swordCardSlot = heroProgressDetailItemController->swordProgressUI;
  shieldCardSlot = heroProgressDetailItemController->shieldProgressUI;
  Open("HeroDetailMenu", closeButton);
  Start(this, CoTutorial());
}

Co HeroDetailMenuController::CoTutorial() {
  if (!CurrentLesson<HeroProgressState>()) co_return;
  TutorialManager::Instance->heroDetailMenuController = this;
  closeButton->SetInteractable(false);
  areaCloseButton->SetInteractable(false);
  co_await Seconds(1.2f);
  CurrentTutorialState()->GoOn();
}
