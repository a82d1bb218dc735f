#pragma once
#include "board/CardData.h"

struct CustomCardData : Record {
  RECORD(CustomCardData)
  FIELD(CardData::CardClass, cardClass) = CardData::CardClass::hero;
  FIELD(CardData::CardType, cardType) = CardData::CardType::none;  // the type whose art it replaces
  FIELD(bool, isUnlocked) = false;
};

// A set of three card arts that the player collects.
struct CustomCardSetData : Record {
  RECORD(CustomCardSetData)
  FIELD(List<Held<CustomCardData>>, customCardData);
  FIELD(bool, isCompleted) = false;
  FIELD(bool, isActive) = false;
};
