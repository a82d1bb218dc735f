#include "playerdata/GameState.h"

#include "playerdata/GameSaveData.h"

DESCRIBE_RECORD(GameMode)
DESCRIBE_RECORD(GameState)
DESCRIBE_RECORD(ActiveSaveGame)

void GameState::CreateHeroData(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroData->currentSpellCards = {heroData->heroCardName};
  heroData->currentInventoryItems = {heroData->heroItemName};
}
