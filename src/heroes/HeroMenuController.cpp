/*
 * Builds the list of heroes and opens the menu. Display calls Setup, which adds an item for each
 * hero to the scroll view without removing earlier ones, so it is meant to run once for a menu.
 */
#include "heroes/HeroMenuController.h"

#include "gamedata/SortRecords.h"
#include "heroes/HeroOverviewItemController.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/cards/HeroViews.h"

DESCRIBE(HeroMenuController)

void HeroMenuController::Display() {
  Setup();
  Open("HeroMenu");
}

void HeroMenuController::Setup() {
  const List<HeroData::HeroName>& owned = Player().unlocks->unlockedHeroes;
  // Knight and beta heroes are left out. Sorting once before the two passes below keeps both the
  // owned and the locked group in order of name.
  const auto heroes =
      SortedByName(GameDataManager::Instance->heroDataBase.Where([](const Held<HeroData>& hero) {
        return hero->heroName != HeroData::HeroName::Knight && !hero->isBeta;
      }),
                   &HeroData::heroName);
  for (const Held<HeroData>& hero : heroes) {
    if (!owned.Contains(hero->heroName)) continue;
    Create<HeroOverviewItemController>(HeroOverviewItemPrefab, scrollUI->content)->Setup(hero);
  }
  for (const Held<HeroData>& hero : heroes)
    if (!owned.Contains(hero->heroName))
      Create<HeroOverviewItemLockedController>(HeroOverviewItemLockedPrefab, scrollUI->content)
          ->heroName->SetText(NameOfHero(hero->heroName));
}
