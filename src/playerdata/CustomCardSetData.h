#pragma once
#include "board/CardData.h"

struct CustomCardData : Record {
  CardData::CardClass cardClass = CardData::CardClass::hero;
  CardData::CardType cardType = CardData::CardType::none;  // the type whose art it replaces
  bool isUnlocked = false;
  FIELDS(CustomCardData)
};

// A set of three card arts that the player collects.
struct CustomCardSetData : Record {
  List<Held<CustomCardData>> customCardData;
  bool isCompleted = false;
  bool isActive = false;
  FIELDS(CustomCardSetData)
};
