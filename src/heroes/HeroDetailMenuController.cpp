/*
 * Fills the page of one hero, keeps hold of the panels that others point at, and then opens the
 * menu.
 */
#include "heroes/HeroDetailMenuController.h"

#include "heroes/HeroProgressDetailItemController.h"
#include "heroes/HeroProgressSlotUIController.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "table/cards/HeroViews.h"

DESCRIBE(HeroDetailMenuController)

void HeroDetailMenuController::Display(Held<HeroData> heroData, Held<HeroProgressionData> progression) {
  headlineText->SetText(NameOfHero(heroData->heroName));
  heroProgressDetailItemController->Setup(heroData, progression);
  // These panels are created by the Setup call above, so they can't be fetched any earlier.
  slotProgressTransform = heroProgressDetailItemController->heroProgressSlotUIController->object;
  swordCardSlot = heroProgressDetailItemController->swordProgressUI;
  shieldCardSlot = heroProgressDetailItemController->shieldProgressUI;
  Open("HeroDetailMenu");
}
