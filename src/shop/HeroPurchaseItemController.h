#pragma once
#include "shop/StoreOfferRow.h"

class Image;

// Sells a hero with his own spell and item: for gold, for treasure or for money. The first ones are free.
class HeroPurchaseItemController : public StoreOfferRow {
 public:
  Ref<Text> heroNameText, cardNameText, itemNameText, buyCashButtonText;
  Ref<Image> heroImage;
  Ref<Button> buyCashButton;
  int heroGoldCost = 0, heroTreasureCost = 0;

  void Setup() override;
  void SetupButton() override;
  FIELDS(HeroPurchaseItemController)

 protected:
  Product Sold() const override { return Product::hero; }
  Co CoBuy() override;

 private:
  void Take(int gold, int treasure);
};
