#pragma once
#include "gamedata/CardData.h"
#include "gamedata/TablePlaces.h"

// Short names for the enumerations that the rules are full of.
using CardClass = CardData::CardClass;
using CardType = CardData::CardType;
using BossType = CardData::CardBossType;
using SpellName = CardAbility::CardName;
using StickerName = StickerData::StickerName;
using ItemName = InventoryItemData::InventoryItemName;
using HeroName = HeroData::HeroName;
