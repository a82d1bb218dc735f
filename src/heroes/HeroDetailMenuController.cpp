#include "heroes/HeroDetailMenuController.h"

#include "heroes/HeroProgressDetailItemController.h"
#include "heroes/HeroProgressSlotUIController.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "table/cards/HeroViews.h"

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
}
