/*
 * Creates the panels of a hero's detail page under its own object and sets each one up. The slot,
 * sword, shield and portrait panels share one progress record, while the mode bars come from the
 * player's unlocked difficulties. Setup keeps references to the first three for the menu that
 * shows the page.
 */
#include "heroes/HeroProgressDetailItemController.h"

#include "heroes/CustomCardProgressUIController.h"
#include "heroes/CustomHeroCardProgressUIController.h"
#include "heroes/HeroDifficultyProgressUIController.h"
#include "heroes/HeroProgressSlotUIController.h"
#include "playerdata/Player.h"

DESCRIBE(HeroProgressDetailItemController)

void HeroProgressDetailItemController::Setup(Held<HeroData> hero, Held<HeroProgressionData> progression) {
  // Must come first, as AddCustomCard reads the hero from this field.
  heroData = std::move(hero);
  heroProgressSlotUIController = Create<HeroProgressSlotUIController>(HeroProgressSlotUIPrefab, object);
  heroProgressSlotUIController->Setup(heroData, progression);
  swordProgressUI = AddCustomCard(CardData::CardClass::sword, progression);
  shieldProgressUI = AddCustomCard(CardData::CardClass::shield, progression);
  Create<CustomHeroCardProgressUIController>(CustomHeroCardProgressUIPrefab, object)
      ->Setup(heroData, progression);

  using enum GameMode::Mode;
  for (const GameMode::Mode mode : {standard, standardConstructed, standardDraft, advanced, expert}) {
    // Finds this hero's highest difficulty in the mode: of 3, 7 and 5 it keeps 7. Without a record
    // it stays empty, and the mode gets no bar.
    Held<DifficultyModeUnlocks> highest;
    for (const Held<DifficultyModeUnlocks>& each : Player().unlocks->unlockedModeDifficulties)
      if (each->mode == mode && each->heroName == heroData->heroName &&
          (!highest || each->difficulty > highest->difficulty))
        highest = each;
    if (highest)
      Create<HeroDifficultyProgressUIController>(HeroDifficultyProgressUIPrefab, object)->Setup(highest);
  }
}

Ref<SceneObject> HeroProgressDetailItemController::AddCustomCard(
    CardData::CardClass cardClass, const Held<HeroProgressionData>& progression) {
  const auto panel = Create<CustomCardProgressUIController>(CustomCardProgressUIPrefab, object);
  panel->Setup(heroData, progression, cardClass);
  return panel->object;
}
