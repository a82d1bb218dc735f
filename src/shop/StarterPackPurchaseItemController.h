#pragma once
#include "shop/PackPurchaseRow.h"

// Sells the starter pack, once: spells, items and treasure.
class StarterPackPurchaseItemController : public PackPurchaseRow {
 public:
  FIELDS(StarterPackPurchaseItemController, PackPurchaseRow)
  FIELD(Ref<Text>, valueText);
  FIELD(List<Ref<Card>>, cards);  // three, with treasure on them
  void Setup() override;

 protected:
  Product Sold() const override { return Product::starterpack; }
};
