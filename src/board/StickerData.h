/*
 * Describes a sticker as plain data. The name picks the rule, the three numbers are its
 * parameters, and the type and card types sort it. The record does nothing itself.
 */
#pragma once
#include "platform/base/Fields.h"

// A sticker: a boss's ability or a rule that a card brings along, with the numbers that its rule reads.
struct StickerData : Record {
  // There is no value for "no sticker": a default record is a hoerni.
  ENUM(StickerName, hoerni, rage, drybones, bat, ogor, ogorguard, slime, souleater, barde, goblinqueen,
       barkeeper, ghoul, mimic, sturdydoor, CardCanNotBeMoved, CardCanNotBeMovedOntoThisCard,
       WhenMovedIncreaseValue, WhenMovedDecreaseValue, CardCanNotBeSold, CardCanNotBeEquipped,
       WhenMovedDealDamageToHero, DamageReduced, ShieldPierce, WhenMovedLoseCardAction,
       WhenCoveredDecreaseValue, CanNotBeDefeatedByHero, QuickDraw, HealBlock, GoldGainBlock,
       StickerAddOnRemove, EquipBlockInSlotBelow, ShuffleBackHalfValue, IncreaseOnStickerRemove,
       EquipDestroyInSlotBelow, PushAfterMoveDown, QuickAutoMove, HeroMaxHealthReduce, DamageOnEquip)
  ENUM(StickerType, regular, boss)
  ENUM(StickerCardType, all, item, boss, hero, monster, sword, shield, potion, coin, spell, obstacle)

  StickerName stickerName = StickerName::hoerni;
  int valueChangeAmount = 0;
  int cardActionTriggerAmount = 0;
  int requiredAmount = 0;
  StickerType stickerType = StickerType::regular;
  // Starts empty, which is not the same as holding the value all.
  List<StickerCardType> stickerCardTypes;
  bool isBeta = false;

  StickerData() = default;
  // Sets the name alone; the numbers stay 0, the type regular and the card types empty.
  explicit StickerData(StickerName stickerName) : stickerName(stickerName) {}
  FIELDS(StickerData)
};
