/*
 * Holds the snapshot of a run as nested plain records. GameSaveData has the lanes and slots, these
 * have CardSaveData, and that wraps a CardData together with its state on the board. GameState
 * carries the whole as gameSaveData. The types have no logic of their own.
 */
#pragma once
#include <string>

#include "board/CardData.h"
#include "board/PlayerCardSlot.h"
#include "platform/base/Fields.h"

// The saved run. Its field names are keys of the save file.

struct CardSaveData : Record {
  // The card itself; the fields below are what the board adds to it.
  Held<CardData> cardData;
  int indexInLane = 0;
  bool isVisible = false;
  bool isConsumed = false;
  bool isDraggable = false;
  int lanePositionIndex = 0;
  bool isAttackable = false;
  bool isDamaged = false;
  bool hasBeenUsed = false;
  bool hasMarkOfDeath = false;
  bool isDead = false;
  bool hasAnvil = false;
  bool isHidden = false;
  int cardActionAmountCounter = 0;
  bool hasBeenRevealed = false;
  FIELDS(CardSaveData)
};

struct LaneData : Record {
  int laneIndex = 0;
  List<Held<CardSaveData>> cardSaveDataList;
  int laneBlockOffset = 0;
  FIELDS(LaneData)
};

struct SlotSaveData : Record {
  // The default is a real slot, so it can't be taken as a sign that none was set.
  PlayerCardSlot::PlayerCardSlotType slotType = PlayerCardSlot::PlayerCardSlotType::leftHand;
  // Kept beside the card, so a slot can be recorded as empty.
  bool hasCard = false;
  Held<CardSaveData> cardSaveData;
  FIELDS(SlotSaveData)
};

struct GameSaveData : Record {
  int version = 0;
  std::string seededRandom;
  int gold = 0;
  int vevozoBoost = 0;
  std::string dealerAnimationName;
  int maxCardActions = 0;
  int currentCardActions = 0;
  int cardsDealt = 0;
  int spellFrequency = 0;
  int spawnBossAfterDealtCards = 0;
  int bossSpawnCounter = 0;
  bool bossSpawned = false;
  int chestSpawnCounter = 0;
  int spawnChestAfterDealtCards = 0;
  bool chestSpawned = false;
  int crateSpawnCounter = 0;
  int crateSpawnTrigger = 0;
  int coinDrawChanceCounter = 0;
  int delveGoldRequirement = 0;
  int currentDeckIndex = 0;
  // Spells and items are saved by name in the lists here, not as whole abilities or item data.
  List<CardAbility::CardName> discoveredSpells;
  int revealedMonsterCards = 0;
  List<Held<CardData>> cardsSold;
  List<Held<LaneData>> laneData;
  Held<CardData> playerCardData;
  List<Held<SlotSaveData>> slotData;
  // The default is a real hero: a record that was never filled looks like one saved with him.
  HeroData::HeroName currentHeroName = HeroData::HeroName::Froggo;
  // The decks hold bare CardData, without the board state that cards in lanes and slots carry.
  List<Held<CardData>> deck;
  List<Held<CardData>> spellDeck;
  List<Held<CardData>> obstacleDeck;
  List<Held<CardData>> chestDeck;
  List<Held<CardData>> bossDeck;
  List<InventoryItemData::InventoryItemName> itemsOnCooldown;
  int glovesUsedCount = 0;
  List<InventoryItemData::InventoryItemName> equippedItemNames;
  int healthHealed = 0;
  int damageDealt = 0;
  int crateCardsOpened = 0;
  int damageBlocked = 0;
  int defeatedMonsters = 0;
  int spellsCasted = 0;
  bool hasUsedSpellCard = false;
  List<CardAbility::CardName> spellCardsUsed;
  int bossesDefeated = 0;
  int cardValuesIncreased = 0;
  // The only float in this record; the other numbers are whole.
  float totalDeckSize = 0;
  int cardsSoldQuest = 0;
  // Each record here also has its DESCRIBE_RECORD line in RunRecords.cpp; a new one needs both.
  FIELDS(GameSaveData)
};
