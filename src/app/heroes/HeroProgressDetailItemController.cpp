/*
 * Fills a hero's entry in the progress view. It creates the hero's progress slot first, then one
 * difficulty row for each listed game mode in which the hero has an unlocked difficulty.
 */
#include "app/heroes/HeroProgressDetailItemController.h"

#include "app/heroes/HeroDifficultyProgressUIController.h"
#include "app/heroes/HeroProgressSlotUIController.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(HeroProgressDetailItemController)

void HeroProgressDetailItemController::Setup(Held<HeroData> hero, Held<HeroProgressionData> progression) {
  heroData = std::move(hero);
  heroProgressSlotUIController = Create<HeroProgressSlotUIController>(HeroProgressSlotUIPrefab, object);
  heroProgressSlotUIController->Setup(heroData, progression);
  // Here come the panels of the hero's own sword and shield, which belong to the collection.

  using enum GameMode::Mode;
  for (const GameMode::Mode mode : {standard, standardConstructed, standardDraft, advanced, expert}) {
    Held<DifficultyModeUnlocks> highest;
    // Keeps the entry with the greatest difficulty for this hero and mode. Difficulties 1, 3, 2
    // leave 3, and of two equal ones the first stays.
    for (const Held<DifficultyModeUnlocks>& each :
         PersistentDataManager::Instance->unlocks->unlockedModeDifficulties)
      if (each->mode == mode && each->heroName == heroData->heroName &&
          (!highest || each->difficulty > highest->difficulty))
        highest = each;
    // A mode without an entry gets no row.
    if (highest)
      Create<HeroDifficultyProgressUIController>(HeroDifficultyProgressUIPrefab, object)->Setup(highest);
  }
}
