#pragma once
#include <string>

#include "gamedata/CardData.h"
#include "platform/base/Geometry.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

struct DateTime;

// Builds the texts that menus and the run share: colours by tag, inline icons, descriptions.
struct TextUtility {
  ENUM(TextIcon, gold, currency, ads, depth, difficulty, time, treasure, chest)

  static std::string GetColorByTag(const std::string& colorTag);
  static Color HexToColor(std::string hex);
  static std::string GetIconForText(TextIcon textIcon);
  static std::string GetCardAbilityDesc(const Held<CardAbility>& cardAbility);
  static std::string GetCardAbilityDescWithoutName(const Held<CardAbility>& cardAbility);
  static std::string GetCardVariantDesc(UnlockedSpellCardVariantData::CardVariant variant);
  static std::string GetNewVariantText(CardAbility::CardName spell,
                                       UnlockedSpellCardVariantData::CardVariant variant);
  static std::string GetItemDesc(InventoryItemData::InventoryItemName itemName);
  static std::string GetItemDescWithoutName(InventoryItemData::InventoryItemName itemName);
  static std::string GetStickerDesc(const Held<StickerData>& stickerData);
  static std::string GetAdsDisplayTextWithCurrency(int adsAmount, int currencyAmount);
  static std::string GetAdsDisplayTextWithTreasure(int adsAmount, int treasureAmount);
  static std::string GetShortDate(const DateTime& date);  // as the player's language writes it
  static std::string GetGoldAndPouchText(int gold);  // on the hero card: the run's gold, then Vevozo's
  static std::string GetGoldAndPouchText(int gold, int fill);  // while the one flows into the other
};
