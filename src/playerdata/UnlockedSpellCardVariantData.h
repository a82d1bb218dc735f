#pragma once
#include "board/CardAbility.h"

// The art variants of one spell card that the player owns. A variant also gives a bonus when the spell is
// cast.
struct UnlockedSpellCardVariantData : Record {
  ENUM(CardVariant, normal, holo, poly, gold, negative, foil)

  CardAbility::CardName CardName = CardAbility::CardName::none;
  CardVariant currentActiveVariant = CardVariant::normal;
  FIELDS(UnlockedSpellCardVariantData)
};
