#pragma once
#include "shop/StoreOfferRow.h"

// What the starter pack and the booster pack share: so many spells and items at once.
class PackPurchaseRow : public StoreOfferRow {
 public:
  FIELDS(PackPurchaseRow, StoreOfferRow)
  FIELD(Ref<Text>, cardText, itemText);

 protected:
  void Fill(const char* headline, int spells, int items);
};
