/*
 * Fills the menu with one row for each loadout of the given mode and hero, after the saved list
 * has been topped up so that no place in it is missing.
 */
#include "runsetup/loadouts/ConstructedLoadoutMenuController.h"

#include "platform/touch/ScrollView.h"
#include "runsetup/loadouts/ConstructedLoadoutHeroItemController.h"
#include "runsetup/loadouts/Loadouts.h"

DESCRIBE(ConstructedLoadoutMenuController)

void ConstructedLoadoutMenuController::Display(GameMode::Mode newMode, HeroData::HeroName heroName) {
  mode = newMode;
  Loadouts::CreateMissing(mode, heroName);
  int index = 0;
  for (const Held<ConstructedDeck>& deck : Loadouts::Of(mode, heroName)) {
    // CreateMissing only adds and never trims, so a longer saved list is cut off here.
    if (index == Loadouts::count) break;
    const Ref<ConstructedLoadoutHeroItemController> row =
        Create<ConstructedLoadoutHeroItemController>(ConstructedLoadoutHeroItemPrefab, scrollUI->content);
    row->LoadoutMenuController = this;
    row->Setup(deck, index++);
  }
  Open("ConstructedLoadoutMenu");
}
