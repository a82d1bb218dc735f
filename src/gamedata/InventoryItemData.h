#pragma once
#include "platform/base/Fields.h"

// A passive item of the hero's item bar.
//
// A new one needs its name here, its texts (<Name>.name, .desc) and its picture; what it does, a member of
// table/items/InventoryController.h in ItemEffects*.cpp by its name, in the phrases of
// table/spells/SpellSteps.h; and the rule that asks for it with `HasItem` or `CanUseItem` and starts that.
// One that works once a turn is asked for with `CanUseItem`, and calls `RestItem` when it has worked.
// Its number, which # stands for in its texts, is a row in `AmountOf` (table/items/ItemAmounts.cpp). What
// adds to a blow is a row in BoardFights.cpp; what can save or kill the hero, the death warning must
// foresee (table/warning/). Its test is a row in tests/ItemTest.cpp, and one in DeathWarningTest.cpp for
// what is foreseen; CollectionTest.cpp counts all items by hand. The player gets it from a pack of five:
// playerdata/CollectionPacks.cpp.
struct InventoryItemData : Record {
  FIELDS(InventoryItemData)
  ENUM(InventoryItemName, none, Whetstone, Ring, Pauldrons, Arrowhead, Pike, Deathmark, Cloak, Crossbow,
       Flask, Eye, Goblet, Anvil, Elixir, Lens, Outeramulet, Inneramulet, Voidstone, Needle, Blindingpowder,
       Fairy, Tome, Collar, Chest, Knuckles, Bottomlessbag, Bait, Spikes, Mask, Gloves, Stringofears, Daggers,
       Broom, Prayerbeads, Pocketmirror, Fang, Piggybank, Lookinglass, Trap, Bandages, Voucher, Soulflame,
       Shoulderpads, Bola, Hook, Cursedcoin, Torch, Oil, Boots, Belt, Scabbard, Apple, Blacksmithhammer,
       Curveddagger, Smokebomb, Contract, Mushroom, Ramen, Warhorn, Blueprint)

  FIELD(InventoryItemName, inventoryItemName) = InventoryItemName::none;
  FIELD(bool, isBeta) = false;

  InventoryItemData() = default;
  explicit InventoryItemData(InventoryItemName inventoryItemName) : inventoryItemName(inventoryItemName) {}
};
