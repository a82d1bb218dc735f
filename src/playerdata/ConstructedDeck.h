#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// What the player has put together for one constructed mode and hero.
struct ConstructedDeck : Record {
  FIELDS(ConstructedDeck)
  FIELD(GameMode::Mode, mode) = GameMode::Mode::classic;
  FIELD(HeroData::HeroName, heroName) = HeroData::HeroName::Froggo;
  FIELD(List<CardAbility::CardName>, cardNames);
  FIELD(List<InventoryItemData::InventoryItemName>, itemNames);

  ConstructedDeck() = default;
  ConstructedDeck(GameMode::Mode mode, HeroData::HeroName heroName) : mode(mode), heroName(heroName) {}
};
