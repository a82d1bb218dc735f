#include "board/CardData.h"
#include "board/HeroEquipmentData.h"

DESCRIBE(CardAbility, cardName, cardAbilityAmount, isBeta)
DESCRIBE(StickerData, stickerName, valueChangeAmount, cardActionTriggerAmount, requiredAmount, stickerType,
         stickerCardTypes, isBeta)
DESCRIBE(InventoryItemData, inventoryItemName, isBeta)
DESCRIBE(HeroData, heroName, heroCardName, heroItemName, currentSpellCards, currentInventoryItems, isBeta)
DESCRIBE(HeroEquipmentData, HeroName, cardNames, itemNames)
DESCRIBE(CardData, cardClass, cardBossType, cardType, heroData, value, health, maxHealth, cardAbility,
         stickerData, isBeta)

bool IsItemClass(CardData::CardClass cardClass) {
  using enum CardData::CardClass;
  return cardClass == sword || cardClass == shield || cardClass == potion || cardClass == coin;
}
