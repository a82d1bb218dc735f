/*
 * Records that together hold a run as a tree, with no logic of their own. `GameSaveData` is the
 * root, with counters, decks, lanes and slots. Cards in lanes and slots are wrapped in
 * `CardSaveData`, which adds their state on the table; those in the decks are plain `CardData`.
 * Renaming a field cuts it off from saves already written.
 */
#pragma once
#include <string>

#include "gamedata/CardData.h"
#include "gamedata/TablePlaces.h"
#include "platform/base/Fields.h"

// The saved run. Its field names are keys of the save file.

struct CardSaveData : Record {
  FIELDS(CardSaveData)
  FIELD(Held<CardData>, cardData);
  FIELD(int, indexInLane) = 0;
  FIELD(bool, isVisible) = false;
  FIELD(bool, isConsumed) = false;
  FIELD(bool, isDraggable) = false;
  FIELD(int, lanePositionIndex) = 0;
  FIELD(bool, isAttackable) = false;
  FIELD(bool, isDamaged) = false;
  FIELD(bool, hasBeenUsed) = false;
  FIELD(bool, hasMarkOfDeath) = false;
  FIELD(bool, isDead) = false;
  FIELD(bool, hasAnvil) = false;
  FIELD(bool, isHidden) = false;
  FIELD(int, cardActionAmountCounter) = 0;
  FIELD(bool, hasBeenRevealed) = false;
  FIELD(int, firstValue) = 0;  // which `cardData` had before blows and spells; unknown to older saves
};

struct LaneData : Record {
  FIELDS(LaneData)
  FIELD(int, laneIndex) = 0;
  FIELD(List<Held<CardSaveData>>, cardSaveDataList);
  FIELD(int, laneBlockOffset) = 0;
};

struct SlotSaveData : Record {
  FIELDS(SlotSaveData)
  FIELD(SlotType, slotType) = SlotType::leftHand;
  // Kept apart from the card itself: whoever fills or empties the slot must set both.
  FIELD(bool, hasCard) = false;
  FIELD(Held<CardSaveData>, cardSaveData);
};

struct GameSaveData : Record {
  FIELDS(GameSaveData)
  FIELD(int, version) = 0;
  FIELD(std::string, seededRandom);
  FIELD(int, gold) = 0;
  FIELD(int, vevozoBoost) = 0;
  FIELD(std::string, dealerAnimationName);
  FIELD(int, maxCardActions) = 0;
  FIELD(int, currentCardActions) = 0;
  FIELD(int, cardsDealt) = 0;
  FIELD(int, spellFrequency) = 0;
  FIELD(int, spawnBossAfterDealtCards) = 0;
  FIELD(int, bossSpawnCounter) = 0;
  FIELD(bool, bossSpawned) = false;
  FIELD(int, chestSpawnCounter) = 0;
  FIELD(int, spawnChestAfterDealtCards) = 0;
  FIELD(bool, chestSpawned) = false;
  FIELD(int, crateSpawnCounter) = 0;
  FIELD(int, crateSpawnTrigger) = 0;
  FIELD(int, coinDrawChanceCounter) = 0;
  FIELD(int, delveGoldRequirement) = 0;
  FIELD(int, currentDeckIndex) = 0;
  FIELD(List<CardAbility::CardName>, discoveredSpells);
  FIELD(int, revealedMonsterCards) = 0;
  FIELD(List<Held<CardData>>, cardsSold);
  FIELD(List<Held<LaneData>>, laneData);
  // Plain `CardData`, so the flags of `CardSaveData` aren't kept for the player's card.
  FIELD(Held<CardData>, playerCardData);
  FIELD(List<Held<SlotSaveData>>, slotData);
  // The default is a real hero, so a value never set can't be told from a chosen Froggo.
  FIELD(HeroData::HeroName, currentHeroName) = HeroData::HeroName::Froggo;
  FIELD(List<Held<CardData>>, deck);
  FIELD(List<Held<CardData>>, spellDeck);
  FIELD(List<Held<CardData>>, obstacleDeck);
  FIELD(List<Held<CardData>>, chestDeck);
  FIELD(List<Held<CardData>>, bossDeck);
  FIELD(List<InventoryItemData::InventoryItemName>, itemsOnCooldown);
  FIELD(int, glovesUsedCount) = 0;
  // Names only: the items themselves have to be fetched from the content tables again.
  FIELD(List<InventoryItemData::InventoryItemName>, equippedItemNames);
  FIELD(int, healthHealed) = 0;
  FIELD(int, damageDealt) = 0;
  FIELD(int, crateCardsOpened) = 0;
  FIELD(int, damageBlocked) = 0;
  FIELD(int, defeatedMonsters) = 0;
  FIELD(int, spellsCasted) = 0;
  FIELD(bool, hasUsedSpellCard) = false;
  FIELD(List<CardAbility::CardName>, spellCardsUsed);
  FIELD(int, bossesDefeated) = 0;
  FIELD(int, cardValuesIncreased) = 0;
  // A float, unlike the counters around it, so a division by it keeps its fraction.
  FIELD(float, totalDeckSize) = 0;
  // A number of its own, not tied to the length of `cardsSold`.
  FIELD(int, cardsSoldQuest) = 0;
  FIELD(int, goldEarned) = 0;  // for Vevozo, by the chests of the decks before
};
