#pragma once
#include "gamedata/CardAbility.h"
#include "gamedata/InventoryItemData.h"
#include "platform/base/Fields.h"

// A hero with its class spell and class item, and what it takes into the current run.
struct HeroData : Record {
  FIELDS(HeroData)
  ENUM(HeroName, Froggo, Imp, Dwarf, Ranger, Captain, Asassin, Knight, Magpie, Monk)

  FIELD(HeroName, heroName) = HeroName::Froggo;
  FIELD(CardAbility::CardName, heroCardName) = CardAbility::CardName::none;
  FIELD(InventoryItemData::InventoryItemName, heroItemName) = InventoryItemData::InventoryItemName::none;
  FIELD(List<CardAbility::CardName>, currentSpellCards);
  FIELD(List<InventoryItemData::InventoryItemName>, currentInventoryItems);
  FIELD(bool, isBeta) = false;

  void Reset();  // prepares the run's spells and items for the current game mode
};
