#pragma once
#include "shop/StoreOfferRow.h"

class Image;

// Sells a hero with his own spell and item: for gold, for treasure or for money. The first one is free.
class HeroPurchaseItemController : public StoreOfferRow {
 public:
  FIELDS(HeroPurchaseItemController, StoreOfferRow)
  FIELD(Ref<Text>, heroNameText, cardNameText, itemNameText, buyCashButtonText);
  FIELD(Ref<Image>, heroImage);
  FIELD(Ref<Button>, buyCashButton);
  int heroGoldCost = 0, heroTreasureCost = 0;

  void Setup() override;
  void SetupButton() override;

 protected:
  Product Sold() const override { return Product::hero; }
  Co CoBuy() override;

 private:
  void Take(int gold, int treasure);
};
