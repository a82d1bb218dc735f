#pragma once
#include "board/CardData.h"
#include "board/EconomyData.h"
#include "playerdata/AchievementData.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

// What the player owns and has seen.
struct Unlocks : Record {
  List<CardAbility::CardName> unlockedSpellCards;
  List<InventoryItemData::InventoryItemName> unlockedItems;
  Held<EconomyData::PouchState> pouchState =
      New<EconomyData::PouchState>(EconomyData::PouchLevel::Level1_F2P, 0);
  List<HeroData::HeroName> unlockedHeroes;
  List<Held<HeroProgressionData>> heroProgressionData;
  List<Held<UnlockedSpellCardVariantData>> unlockedSpellCardVariantData;
  List<Held<CardAbility>> discoveredCardAbilities;
  List<Held<InventoryItemData>> discoveredItems;
  List<Held<StickerData>> discoveredStickers;
  List<CardData::CardBossType> discoveredCardBossTypes;
  List<Held<AchievementData>> achievements;
  List<Held<CustomCardSetData>> customCardSets;

  void CompleteAchievement(AchievementData::AchievementName achievementName, bool shouldCloudSave);
  void DiscoverBossType(CardData::CardBossType bossType);
  void DiscoverCardAbility(const Held<CardAbility>& cardAbility);
  void DiscoverItem(const Held<InventoryItemData>& inventoryItemData);
  void DiscoverSticker(const Held<StickerData>& stickerData);
  int ConvertScoreToGoldInVevozoWithMaxLimit(int gold);
  Held<CustomCardSetData> GetCustomCardSetDataFromCardType(CardData::CardType cardType) const;
  Held<HeroProgressionData> ProgressionOf(
      HeroData::HeroName heroName) const;  // absent for a hero without any
  FIELDS(Unlocks)
};
