#pragma once
#include "shop/StoreOfferRow.h"

// What the starter pack and the booster pack share: so many spells and items at once.
class PackPurchaseRow : public StoreOfferRow {
 public:
  Ref<Text> cardText, itemText;
  FIELDS(PackPurchaseRow)

 protected:
  void Fill(const char* headline, int spells, int items);
};
