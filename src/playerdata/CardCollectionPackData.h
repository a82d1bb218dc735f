#pragma once
#include "gamedata/CardAbility.h"

// Five spells of the collection; the last one is the bonus for owning the others.
struct CardCollectionPackData : Record {
  FIELDS(CardCollectionPackData)
  ENUM(CardCollectionPackName, cardPack1, cardPack2, cardPack3, cardPack4, cardPack5, cardPack6, cardPack7,
       cardPack8, cardPack9, cardPack10, cardPack11, cardPack12)

  FIELD(CardCollectionPackName, collectionPackName) = CardCollectionPackName::cardPack1;
  FIELD(List<CardAbility::CardName>, collectionPackCardNames);
  FIELD(bool, isBeta) = false;
  FIELD(bool, bonusUnlocked) = false;  // the bonus has been claimed
};
