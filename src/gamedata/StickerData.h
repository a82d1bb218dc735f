#pragma once
#include "platform/base/Fields.h"

// A sticker: a boss's ability or a rule that a card brings along, with the numbers that its rule reads.
//
// A new one needs its name here, its row in content/data/stickers.json, its texts (<name>.name, .desc) and
// its picture. One that acts by itself has its effect and its moments in the table of
// StickerAbilityController.cpp; any other is asked for with `HasSticker` by the rule that it changes. A
// boss's numbers, and which stickers don't go together, stand in BoardStickers.cpp. What one does to the
// hero's life the death warning must foresee: table/warning/DeathWarningReplay.cpp. Its test is a row in
// tests/StickerTest.cpp.
struct StickerData : Record {
  FIELDS(StickerData)
  ENUM(StickerName, hoerni, rage, drybones, bat, ogor, ogorguard, slime, souleater, barde, goblinqueen,
       barkeeper, ghoul, mimic, sturdydoor, CardCanNotBeMoved, CardCanNotBeMovedOntoThisCard,
       WhenMovedIncreaseValue, WhenMovedDecreaseValue, CardCanNotBeSold, CardCanNotBeEquipped,
       WhenMovedDealDamageToHero, DamageReduced, ShieldPierce, WhenMovedLoseCardAction,
       WhenCoveredDecreaseValue, CanNotBeDefeatedByHero, QuickDraw, HealBlock, GoldGainBlock,
       StickerAddOnRemove, EquipBlockInSlotBelow, ShuffleBackHalfValue, IncreaseOnStickerRemove,
       EquipDestroyInSlotBelow, PushAfterMoveDown, QuickAutoMove, HeroMaxHealthReduce, DamageOnEquip)
  ENUM(StickerType, regular, boss)
  ENUM(StickerCardType, all, item, boss, hero, monster, sword, shield, potion, coin, spell, obstacle)

  FIELD(StickerName, stickerName) = StickerName::hoerni;
  FIELD(int, valueChangeAmount) = 0;
  FIELD(int, cardActionTriggerAmount) = 0;
  FIELD(int, requiredAmount) = 0;
  FIELD(StickerType, stickerType) = StickerType::regular;
  FIELD(List<StickerCardType>, stickerCardTypes);
  FIELD(bool, isBeta) = false;

  StickerData() = default;
  explicit StickerData(StickerName stickerName) : stickerName(stickerName) {}
};
