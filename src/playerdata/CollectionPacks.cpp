#include "playerdata/PersistentDataManager.h"

// Spells and items in packs of five. For now there are none.

void PersistentDataManager::SetupCollectionPacks() {}

Held<CardCollectionPackData> PersistentDataManager::GetCardCollectionPackDataFromCardName(CardName) const {
  return {};
}
Held<ItemCollectionPackData> PersistentDataManager::GetItemCollectionPackDataFromCardName(
    InventoryItemName) const {
  return {};
}
bool PersistentDataManager::CanUnlockCollectionCards() const { return false; }
bool PersistentDataManager::CanUnlockCollectionItems() const { return false; }
int PersistentDataManager::GetAmountOfUnlockableCollectionCards(const List<CardName>&) const { return 0; }
int PersistentDataManager::GetAmountOfUnlockableCollectionItems(const List<InventoryItemName>&) const {
  return 0;
}
List<CardAbility::CardName> PersistentDataManager::GetPossibleCardsToUnlockFromCollection() const {
  return {};
}
List<InventoryItemData::InventoryItemName> PersistentDataManager::GetPossibleItemsToUnlockFromCollection()
    const {
  return {};
}
bool PersistentDataManager::CanUnlockHeroes() const { return false; }
List<Held<HeroData>> PersistentDataManager::GetPossibleHeroesToUnlock() const { return {}; }
float PersistentDataManager::GetCollectionUnlockedPercentage() const { return 0; }
int PersistentDataManager::GetCardSetAmount() const { return 0; }
int PersistentDataManager::GetItemSetAmount() const { return 0; }
