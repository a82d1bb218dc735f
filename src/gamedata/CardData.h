#pragma once
#include "gamedata/CardAbility.h"
#include "gamedata/HeroData.h"
#include "gamedata/StickerData.h"
#include "platform/base/Fields.h"

// The description of a card, as decks, menus and saved runs hold it. It is shared: the card in play keeps
// the record it was set up from.
//
// A new boss needs its name in `CardBossType`, its picture and its text (<name>.boss.name); a sticker of the
// same name, which is what it can do (StickerData.h); and the music <name>Cue for its entrance, in
// app/FMODAudioManager.h and content/sounds/cues.xml. CollectionTest.cpp counts all bosses by hand, and
// BoardTest.cpp names some that are drawn by chance: from a new one on, they are others.
struct CardData : Record {
  FIELDS(CardData)
  ENUM(CardClass, hero, monster, sword, shield, potion, coin, spell, obstacle, chest, currency, treasure)
  ENUM(CardBossType, none, hoerni, rage, drybones, ogor, bat, slime, souleater, goblinqueen, barde,
       barkeeper0, barkeeper1, barkeeper2, barkeeper3, barkeeper4, ghoul, mimic, sturdydoor)
  ENUM(CardType, none, sharpbones, ogorguard1, ogorguard2, slimesmall, chest0, chest1, chest2, chest3, chest4,
       chest5, chest6, chest7, chest8, treasure1, treasure2, treasure3, vevozo, weakenMonster, CursedGold,
       tier1_1, tier1_2, tier1_3, tier1_4, tier1_5, tier1_6, tier1_7, tier1_8, tier1_9, tier1_10, tier1_11,
       tier1_12, tier2_1, tier2_2, tier2_3, tier2_4, tier2_5, tier2_6, tier2_7, tier2_8, tier2_9, tier2_10,
       tier2_11, tier2_12, tier3_1, tier3_2, tier3_3, tier3_4, tier3_5, tier3_6, tier3_7, tier3_8, tier3_9,
       tier3_10, tier3_11, tier3_12, tier4_1, tier4_2, tier4_3, tier5_1, tier5_2, tier5_3, sword_1, sword_2,
       sword_3, sword_4, sword_5, sword_6, sword_7, shield_2, shield_3, shield_4, shield_5, shield_6,
       shield_7, coin_1, coin_2, coin_3, potion_1, potion_2, potion_3, FroggoSword, FroggoShield,
       AsassinShield, AsassinSword, CaptainShield, CaptainSword, DwarfShield, DwarfSword, ImpShield, ImpSword,
       MagpieShield, MagpieSword, MonkShield, MonkSword, RangerShield, RangerSword, tier1_13, tier2_13,
       tier3_13, tier1_14, tier2_14, tier3_14, tier1_15, tier2_15, tier3_15, tier1_16, tier2_16, tier3_16,
       tier1_17, tier2_17, tier3_17, tier1_18, tier2_18, tier3_18, tier1_19, tier2_19, tier3_19)

  FIELD(CardClass, cardClass) = CardClass::hero;
  FIELD(CardBossType, cardBossType) = CardBossType::none;
  FIELD(CardType, cardType) = CardType::none;
  FIELD(Held<HeroData>, heroData);
  FIELD(int, value) = 0;
  FIELD(int, health) = 0;
  FIELD(int, maxHealth) = 0;
  FIELD(Held<CardAbility>, cardAbility);
  FIELD(List<Held<StickerData>>, stickerData);
  FIELD(bool, isBeta) = false;

  CardData() = default;
  CardData(CardClass cardClass, int value, CardType cardType = CardType::none)
      : cardClass(cardClass), cardType(cardType), value(value) {}
  CardData(CardClass cardClass, Held<CardAbility> cardAbility, int value = 0, int health = 0)
      : cardClass(cardClass),
        value(value),
        health(health),
        maxHealth(health),
        cardAbility(std::move(cardAbility)) {}

  void AddSticker(Held<StickerData> sticker) { stickerData.Add(std::move(sticker)); }
};

// Sword, shield, potion or coin.
bool IsItemClass(CardData::CardClass cardClass);
bool IsChest(CardData::CardType type);
bool IsBarkeeper(CardData::CardBossType boss);  // one boss in five shapes
List<CardData::CardBossType> AllBosses();       // with the first of those alone
