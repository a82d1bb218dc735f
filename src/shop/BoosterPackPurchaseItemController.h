#pragma once
#include "shop/PackPurchaseRow.h"

// Sells the booster pack, once: spells and items.
class BoosterPackPurchaseItemController : public PackPurchaseRow {
 public:
  void Setup() override;
  FIELDS(BoosterPackPurchaseItemController)

 protected:
  Product Sold() const override { return Product::boosterpack; }
};
