/*
 * Ties a hero to the run and resets his cards and items, so that nothing his record held before
 * comes along.
 */
#include "playerdata/GameState.h"

#include "playerdata/GameSaveData.h"

DESCRIBE(GameMode)
DESCRIBE(GameState)
DESCRIBE(ActiveSaveGame)

void GameState::CreateHeroData(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroData->currentSpellCards.Clear();
  heroData->currentInventoryItems.Clear();
  if (heroData->heroName == HeroData::HeroName::Knight) return;  // he has neither
  heroData->currentSpellCards.Add(heroData->heroCardName);
  heroData->currentInventoryItems.Add(heroData->heroItemName);
}
