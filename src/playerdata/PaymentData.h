#pragma once
#include "gamedata/HeroData.h"

// A purchase with money. What it has brought stays with the game that the player had then; when he goes on
// with his other phone's, `TavroIAPManager` gives it there, too, once.
struct PaymentData : Record {
  FIELDS(PaymentData)
  FIELD(std::string, id);  // the store's
  FIELD(std::string, productId);
  FIELD(HeroData::HeroName, hero) = HeroData::HeroName::Froggo;  // whom it brought, if it was for one
};
