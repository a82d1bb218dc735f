#pragma once
#include "shop/PackPurchaseRow.h"

// Sells the starter pack, once: spells, items and treasure.
class StarterPackPurchaseItemController : public PackPurchaseRow {
 public:
  Ref<Text> valueText;
  List<Ref<Card>> cards;  // three, with treasure on them
  void Setup() override;
  FIELDS(StarterPackPurchaseItemController)

 protected:
  Product Sold() const override { return Product::starterpack; }
};
