#pragma once
#include "gamedata/CardData.h"

// Another picture for one type of monster.
struct CustomCardData : Record {
  FIELDS(CustomCardData)
  FIELD(CardData::CardClass, cardClass) = CardData::CardClass::hero;
  FIELD(CardData::CardType, cardType) = CardData::CardType::none;  // the type whose picture it replaces
  FIELD(bool, isUnlocked) = false;

  CustomCardData() = default;
  CustomCardData(CardData::CardType cardType, CardData::CardClass cardClass)
      : cardClass(cardClass), cardType(cardType) {}
};

// A set of three pictures that the player collects, one for a monster of each tier.
struct CustomCardSetData : Record {
  FIELDS(CustomCardSetData)
  ENUM(CustomCardSetName, customCardSet0, customCardSet1, customCardSet2, customCardSet3, customCardSet4,
       customCardSet5, customCardSet6, customCardSet7, customCardSet8, customCardSet9, customCardSet10,
       customCardSet11, customCardSet12, customCardSet13, customCardSet14, customCardSet15, customCardSet16,
       customCardSet17, customCardSet18)

  FIELD(CustomCardSetName, customCardSetName) = CustomCardSetName::customCardSet0;
  FIELD(List<Held<CustomCardData>>, customCardData);
  FIELD(bool, isCompleted) = false;
  FIELD(bool, isActive) = false;  // the player shows it
};
