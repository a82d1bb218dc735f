/*
 * Describes the board's records and tells the item classes, which are sword, shield, potion and
 * coin, from all other card classes.
 */
#include "board/CardData.h"
#include "board/HeroEquipmentData.h"

DESCRIBE_RECORD(CardAbility)
DESCRIBE_RECORD(StickerData)
DESCRIBE_RECORD(InventoryItemData)
DESCRIBE_RECORD(HeroData)
DESCRIBE_RECORD(HeroEquipmentData)
DESCRIBE_RECORD(CardData)

bool IsItemClass(CardData::CardClass cardClass) {
  using enum CardData::CardClass;
  return cardClass == sword || cardClass == shield || cardClass == potion || cardClass == coin;
}
