/*
 * Holds the descriptions of the card records and the questions about kinds of cards.
 */
#include "gamedata/CardData.h"
#include "gamedata/HeroEquipmentData.h"

DESCRIBE(CardAbility)
DESCRIBE(StickerData)
DESCRIBE(InventoryItemData)
DESCRIBE(HeroData)
DESCRIBE(HeroEquipmentData)
DESCRIBE(CardData)

bool IsItemClass(CardData::CardClass cardClass) {
  using enum CardData::CardClass;
  return cardClass == sword || cardClass == shield || cardClass == potion || cardClass == coin;
}

// Compares positions in the enum, so `chest0` to `chest8` must stay together there; the barkeepers
// likewise.
bool IsChest(CardData::CardType type) {
  return type >= CardData::CardType::chest0 && type <= CardData::CardType::chest8;
}

bool IsBarkeeper(CardData::CardBossType boss) {
  return boss >= CardData::CardBossType::barkeeper0 && boss <= CardData::CardBossType::barkeeper4;
}

List<CardData::CardBossType> AllBosses() {
  using enum CardData::CardBossType;
  // `barkeeper0` stands for all five shapes: of 18 values, `none` and four shapes drop out, which
  // leaves 13.
  return ValuesOf<CardData::CardBossType>().Where(
      [](CardData::CardBossType boss) { return boss != none && (boss == barkeeper0 || !IsBarkeeper(boss)); });
}
