#pragma once
#include "gamedata/InventoryItemData.h"

// Five items of the collection; the last one is the bonus for owning the others.
struct ItemCollectionPackData : Record {
  FIELDS(ItemCollectionPackData)
  ENUM(ItemCollectionPackName, itemPack1, itemPack2, itemPack3, itemPack4, itemPack5, itemPack6, itemPack7,
       itemPack8, itemPack9, itemPack10)

  FIELD(ItemCollectionPackName, collectionPackName) = ItemCollectionPackName::itemPack1;
  FIELD(List<InventoryItemData::InventoryItemName>, collectionPackItemNames);
  FIELD(bool, isBeta) = false;
  FIELD(bool, bonusUnlocked) = false;  // the bonus has been claimed
};
