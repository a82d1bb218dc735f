#pragma once
#include "shop/PackPurchaseRow.h"

// Sells the booster pack, once: spells and items.
class BoosterPackPurchaseItemController : public PackPurchaseRow {
 public:
  FIELDS(BoosterPackPurchaseItemController, PackPurchaseRow)
  void Setup() override;

 protected:
  Product Sold() const override { return Product::boosterpack; }
};
