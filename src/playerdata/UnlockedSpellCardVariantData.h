#pragma once
#include "gamedata/CardAbility.h"

// The art variants of one spell card that the player owns. A variant also gives a bonus when the spell is
// cast.
struct UnlockedSpellCardVariantData : Record {
  FIELDS(UnlockedSpellCardVariantData)
  ENUM(CardVariant, normal, holo, poly, gold, negative, foil)

  FIELD(CardAbility::CardName, CardName) = CardAbility::CardName::none;
  FIELD(List<CardVariant>, unlockedVariants);  // in the order they were won; `normal` comes with the card
  FIELD(CardVariant, currentActiveVariant) = CardVariant::normal;
};
