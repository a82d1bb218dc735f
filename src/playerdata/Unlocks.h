#pragma once
#include <optional>
#include <string>

#include "gamedata/CardData.h"
#include "playerdata/AchievementSetData.h"
#include "playerdata/CardCollectionPackData.h"
#include "playerdata/ChestSpawnData.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/DifficultyData.h"
#include "playerdata/EconomyData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/ItemCollectionPackData.h"
#include "playerdata/ModeUnlockRequirementData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"
#include "playerdata/VevozoUpgradeData.h"

// What the player owns and has seen, and the rules that run when something is gained. There is one, held by
// `PersistentDataManager`.
struct Unlocks : Record {
  FIELDS(Unlocks)
  using CardName = CardAbility::CardName;
  using InventoryItemName = InventoryItemData::InventoryItemName;
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;

  FIELD(List<Held<CardCollectionPackData>>, cardCollectionPacks);
  FIELD(List<Held<ItemCollectionPackData>>, itemCollectionPacks);
  FIELD(List<CardName>, unlockedSpellCards);      // in the order they came, the heroes' own included
  FIELD(List<InventoryItemName>, unlockedItems);  // the same
  FIELD(Held<VevozoUpgradeData>, vevozoUpgradeData) = New<VevozoUpgradeData>();
  FIELD(Held<EconomyData::PouchState>,
        pouchState) = New<EconomyData::PouchState>(EconomyData::PouchLevel::Level1_F2P,
                                                   0);  // the player's gold
  FIELD(List<HeroData::HeroName>, unlockedHeroes);
  FIELD(List<Held<HeroProgressionData>>, heroProgressionData);
  FIELD(List<Held<DifficultyModeUnlocks>>, unlockedModeDifficulties);
  FIELD(List<Held<DifficultyModeMasteredData>>, difficultyModeMastered);
  FIELD(List<Held<ModeUnlockRequirementData>>, modeUnlockRequirementData);
  FIELD(Held<ChestSpawnData>, chestSpawnData) = New<ChestSpawnData>();
  FIELD(std::optional<List<int>>, ChestSpawnCurrencyAmounts);
  FIELD(bool, chestsUnlocked) = false;
  FIELD(bool, skinsUnlocked) = false;  // some card art is owned: its menu has a button
  FIELD(List<Held<UnlockedSpellCardVariantData>>, unlockedSpellCardVariantData);
  FIELD(bool, dailyQuestsUnlocked) = false;
  FIELD(List<Held<CardAbility>>, discoveredCardAbilities);
  FIELD(List<Held<InventoryItemData>>, discoveredItems);
  FIELD(List<Held<StickerData>>, discoveredStickers);
  FIELD(List<CardData::CardBossType>, discoveredCardBossTypes);
  FIELD(List<Held<AchievementSetData>>, achievementSets);
  FIELD(List<GameMode::Mode>, modeUnlockNotificationsDone);
  FIELD(List<Held<CustomCardSetData>>, customCardSets);

  // ---- gaining something new: what follows from it is checked, counted and saved
  void UnlockSpellCard(CardName cardName, bool canShowNotification);
  void UnlockItem(InventoryItemName inventoryItemName, bool canShowNotification);
  void UnlockHero(HeroData::HeroName heroName);

  // ---- what is owned, without the heroes' own spells and items
  List<CardName> GetAllPurchasedSpellCardNames() const;
  List<InventoryItemName> GetAllPurchasedItems() const;
  List<Held<HeroData>> GetAllPurchasedHeroes() const;

  // ---- checks after a gain
  void CheckForDailyQuestUnlock();
  void CheckForBonusCardUnlock(CardName cardName);
  void CheckForBonusItemUnlock(InventoryItemName itemName);
  void CheckNewModeNotification();
  void CheckMilestoneForCardsAndItems();
  float CheckSpellUnlockProgression();  // the share that is owned
  float CheckItemUnlockProgression();
  void CheckForChestUnlock() {}  // spare

  // ---- seen in play, for the library; the next save keeps it
  void DiscoverBossType(CardData::CardBossType bossType);
  void DiscoverCardAbility(const Held<CardAbility>& cardAbility);
  void DiscoverItem(const Held<InventoryItemData>& inventoryItemData);
  void DiscoverSticker(const Held<StickerData>& stickerData);

  // ---- Vevozo's gold
  int ConvertScoreToGoldInVevozoWithMaxLimit(int gold);  // what had room; doesn't save
  void AddGoldToVevozo(int goldToAdd);                   // also beyond what has room
  bool HasGoldFor(int fee) const;                        // or he is told how much is missing
  void RemoveGoldFromVevozo(int goldToRemove);
  int GetVevozoValue() const;  // spare

  // ---- variants and card art
  void AddNormalVariant(CardName cardName);  // the record of a card that has just come
  bool HasOpenVariant(CardName cardName);
  bool IsSpellCardFullyUnlocked(CardName cardName);
  bool CanUnlockVariant();
  List<CardName> GetUnlockedSpellNamesWithOpenVariants();
  bool CheckIfSpellVariantIsUnlocked(CardName cardName, CardVariant cardVariant) const;
  bool CanUnlockSkin() const;
  void UnlockCustomCard(Held<CustomCardSetData> setToPickFrom, Held<CustomCardData> skinToUnlock);
  Held<CustomCardSetData> GetCustomCardSetDataFromCustomCardData(
      const Held<CustomCardData>& customCardDataToCheck) const;
  Held<CustomCardSetData> GetCustomCardSetDataFromCardType(CardData::CardType cardType) const;

  // ---- achievements
  void CompleteAchievement(AchievementData::AchievementName achievementName, bool shouldCloudSave);
  void UnlockAchievementSet(Held<AchievementSetData> achievementSetData);
  void ToggleActivationForAchievementSet(Held<AchievementSetData> achievementSetData, bool isActive);
  std::string GetAchievementIconForAchievementWithName(
      AchievementData::AchievementName achievementName) const;  // spare
  std::string GetAchievementSetIconForAchievementWithName(
      AchievementSetData::AchievementSetName achievementSetName) const;  // spare

  Held<HeroProgressionData> ProgressionOf(HeroData::HeroName heroName) const;  // absent for one without
};
