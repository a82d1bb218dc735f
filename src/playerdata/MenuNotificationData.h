#pragma once
#include "playerdata/CardCollectionPackData.h"
#include "playerdata/ItemCollectionPackData.h"

// A mark on a button of the menus: something new waits there. Which of the other fields counts depends on
// its type.
struct MenuNotificationData : Record {
  FIELDS(MenuNotificationData)
  ENUM(MenuNotificationType, achievement, hero, collection, bonusSpell, variantSpell, bonusItem, skinSpell,
       dailyQuest, shop)

  FIELD(MenuNotificationType, menuNotificationType) = MenuNotificationType::achievement;
  FIELD(CardAbility::CardName, spellName) = CardAbility::CardName::none;
  FIELD(CardCollectionPackData::CardCollectionPackName,
        cardCollectionPackName) = CardCollectionPackData::CardCollectionPackName::cardPack1;
  FIELD(ItemCollectionPackData::ItemCollectionPackName,
        itemCollectionPackName) = ItemCollectionPackData::ItemCollectionPackName::itemPack1;
};
