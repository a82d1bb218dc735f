#pragma once
#include "gamedata/HeroData.h"

// A hero with its spells and items, as the daily game sends it to the server and its leaderboard shows it.
struct HeroEquipmentData : Record {
  FIELDS(HeroEquipmentData)
  FIELD(HeroData::HeroName, HeroName) = HeroData::HeroName::Knight;
  FIELD(List<CardAbility::CardName>, cardNames);
  FIELD(List<InventoryItemData::InventoryItemName>, itemNames);
};
