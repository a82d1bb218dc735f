#pragma once
#include "gamedata/Names.h"
#include "playerdata/ShopOfferData.h"

// What a purchase has brought. The player owns it already: the shop only unpacks it before his eyes.
struct ShopGoods {
  List<SpellName> spells{};
  List<ItemName> items{};
  Held<HeroData> hero{};
  Held<SpellVariantOfferData> variant{};
  bool hasTreasure = false, hasGold = false;
  bool hasChests = false;     // that wait to be opened
  bool isAChestPack = false;  // they count as a step of the player's progress once they are open
};
