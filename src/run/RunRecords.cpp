#include "run/GameSaveData.h"
#include "run/GameState.h"

DESCRIBE_RECORD(GameMode)
DESCRIBE_RECORD(GameState)
DESCRIBE_RECORD(ActiveSaveGame)
DESCRIBE_RECORD(CardSaveData)
DESCRIBE_RECORD(LaneData)
DESCRIBE_RECORD(SlotSaveData)
DESCRIBE_RECORD(GameSaveData)

void GameState::CreateHeroData(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroData->currentSpellCards = {heroData->heroCardName};
  heroData->currentInventoryItems = {heroData->heroItemName};
}
