#pragma once
#include "shop/StoreOfferRow.h"

// Sells a pile of chests, as often as the player likes, and says before what they can hold.
class ChestPackPurchaseItemController : public StoreOfferRow {
 public:
  Ref<Text> valueText, oddsText;
  List<Ref<Card>> cards;
  void Setup() override;
  FIELDS(ChestPackPurchaseItemController)

 protected:
  Product Sold() const override { return Product::chestpack; }
};
