#pragma once
#include "shop/StoreOfferRow.h"

// Sells a pile of chests, as often as the player likes, and says before what they can hold.
class ChestPackPurchaseItemController : public StoreOfferRow {
 public:
  FIELDS(ChestPackPurchaseItemController, StoreOfferRow)
  FIELD(Ref<Text>, valueText, oddsText);
  FIELD(List<Ref<Card>>, cards);
  void Setup() override;

 protected:
  Product Sold() const override { return Product::chestpack; }
};
