#pragma once
#include "board/CardAbility.h"
#include "board/InventoryItemData.h"
#include "platform/base/Fields.h"

// A hero with its class spell and class item, and what it takes into the current run.
struct HeroData : Record {
  ENUM(HeroName, Froggo, Imp, Dwarf, Ranger, Captain, Asassin, Knight, Magpie, Monk)

  HeroName heroName = HeroName::Froggo;
  CardAbility::CardName heroCardName = CardAbility::CardName::none;
  InventoryItemData::InventoryItemName heroItemName = InventoryItemData::InventoryItemName::none;
  List<CardAbility::CardName> currentSpellCards;
  List<InventoryItemData::InventoryItemName> currentInventoryItems;
  bool isBeta = false;

  void Reset();  // prepares the run's spells and items for the current game mode
  FIELDS(HeroData)
};
