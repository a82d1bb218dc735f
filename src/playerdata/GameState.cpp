#include "playerdata/GameState.h"

#include "playerdata/GameSaveData.h"

DESCRIBE(GameMode)
DESCRIBE(GameState)
DESCRIBE(ActiveSaveGame)

void GameState::CreateHeroData(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroData->currentSpellCards = {heroData->heroCardName};
  heroData->currentInventoryItems = {heroData->heroItemName};
}
