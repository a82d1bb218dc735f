#pragma once
#include "shop/FreeOfferRow.h"

// Gives a chest, which is then opened over the shop.
class FreeChestPurchaseItemController : public FreeOfferRow {
 public:
  FIELDS(FreeChestPurchaseItemController, FreeOfferRow)

 protected:
  int Fee() const override;
  RewardedAd::Placement Placement() const override { return RewardedAd::Placement::Daily_Free_Chest; }
  std::string Headline() const override;
  Held<CardData> Content() const override { return offer->FreeChestOfferData->chestCardData; }
  ShopGoods Grant() override;
};
