#include "run/GameSaveData.h"
#include "run/GameState.h"

DESCRIBE(GameMode, mode, variant)
DESCRIBE(GameState, gameMode, dateTimeString, heroData, difficulty, bossType, gameSaveData, tavernIndex)
DESCRIBE(ActiveSaveGame, activeSaveGameMode, gameState)
DESCRIBE(CardSaveData, cardData, indexInLane, isVisible, isConsumed, isDraggable, lanePositionIndex,
         isAttackable, isDamaged, hasBeenUsed, hasMarkOfDeath, isDead, hasAnvil, isHidden,
         cardActionAmountCounter, hasBeenRevealed)
DESCRIBE(LaneData, laneIndex, cardSaveDataList, laneBlockOffset)
DESCRIBE(SlotSaveData, slotType, hasCard, cardSaveData)
DESCRIBE(GameSaveData, version, seededRandom, gold, vevozoBoost, dealerAnimationName, maxCardActions,
         currentCardActions, cardsDealt, spellFrequency, spawnBossAfterDealtCards, bossSpawnCounter,
         bossSpawned, chestSpawnCounter, spawnChestAfterDealtCards, chestSpawned, crateSpawnCounter,
         crateSpawnTrigger, coinDrawChanceCounter, delveGoldRequirement, currentDeckIndex, discoveredSpells,
         revealedMonsterCards, cardsSold, laneData, playerCardData, slotData, currentHeroName, deck,
         spellDeck, obstacleDeck, chestDeck, bossDeck, itemsOnCooldown, glovesUsedCount, equippedItemNames,
         healthHealed, damageDealt, crateCardsOpened, damageBlocked, defeatedMonsters, spellsCasted,
         hasUsedSpellCard, spellCardsUsed, bossesDefeated, cardValuesIncreased, totalDeckSize, cardsSoldQuest)

void GameState::CreateHeroData(Held<HeroData> hero) {
  heroData = std::move(hero);
  heroData->currentSpellCards = {heroData->heroCardName};
  heroData->currentInventoryItems = {heroData->heroItemName};
}
