#pragma once
#include "board/CardData.h"
#include "board/EconomyData.h"
#include "playerdata/AchievementData.h"
#include "playerdata/CustomCardSetData.h"
#include "playerdata/HeroProgressionData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

// What the player owns and has seen.
struct Unlocks : Record {
  RECORD(Unlocks)
  FIELD(List<CardAbility::CardName>, unlockedSpellCards);
  FIELD(List<InventoryItemData::InventoryItemName>, unlockedItems);
  FIELD(Held<EconomyData::PouchState>, pouchState) = New<EconomyData::PouchState>(EconomyData::PouchLevel::Level1_F2P, 0);
  FIELD(List<HeroData::HeroName>, unlockedHeroes);
  FIELD(List<Held<HeroProgressionData>>, heroProgressionData);
  FIELD(List<Held<UnlockedSpellCardVariantData>>, unlockedSpellCardVariantData);
  FIELD(List<Held<CardAbility>>, discoveredCardAbilities);
  FIELD(List<Held<InventoryItemData>>, discoveredItems);
  FIELD(List<Held<StickerData>>, discoveredStickers);
  FIELD(List<CardData::CardBossType>, discoveredCardBossTypes);
  FIELD(List<Held<AchievementData>>, achievements);
  FIELD(List<Held<CustomCardSetData>>, customCardSets);

  void CompleteAchievement(AchievementData::AchievementName achievementName, bool shouldCloudSave);
  void DiscoverBossType(CardData::CardBossType bossType);
  void DiscoverCardAbility(const Held<CardAbility>& cardAbility);
  void DiscoverItem(const Held<InventoryItemData>& inventoryItemData);
  void DiscoverSticker(const Held<StickerData>& stickerData);
  int ConvertScoreToGoldInVevozoWithMaxLimit(int gold);
  Held<CustomCardSetData> GetCustomCardSetDataFromCardType(CardData::CardType cardType) const;
  Held<HeroProgressionData> ProgressionOf(
      HeroData::HeroName heroName) const;  // absent for a hero without any
};
