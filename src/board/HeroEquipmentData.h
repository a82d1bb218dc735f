#pragma once
#include "board/HeroData.h"

// A hero with its spells and items, as the daily game sends it to the server and its leaderboard shows it.
struct HeroEquipmentData : Record {
  HeroData::HeroName HeroName = HeroData::HeroName::Knight;
  List<CardAbility::CardName> cardNames;
  List<InventoryItemData::InventoryItemName> itemNames;
  FIELDS(HeroEquipmentData)
};
