#pragma once
#include <string>

#include "board/CardData.h"

// Content with its translated name, for menus that sort by name. Never saved.

struct HeroNameData {
  Held<HeroData> heroData;
  HeroData::HeroName heroName = HeroData::HeroName::Froggo;
  std::string localizedName;
};

struct CardAbilityData {
  std::string cardName;
  Held<CardAbility> cardAbility;
};

struct StickerSortData {
  std::string locName;
  Held<StickerData> stickerData;
};

struct ItemSortData {
  std::string locName;
  Held<InventoryItemData> itemData;
};
