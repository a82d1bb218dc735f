/*
 * Fills in the steps that FreeOfferRow leaves open; the base keeps the order of payment, grant and
 * unpacking, so nothing here charges the player.
 */
#pragma once
#include "shop/FreeOfferRow.h"

// Gives a little treasure.
class FreeCurrencyPurchaseItemController : public FreeOfferRow {
 public:
  FIELDS(FreeCurrencyPurchaseItemController, FreeOfferRow)

 protected:
  int Fee() const override;
  RewardedAd::Placement Placement() const override { return RewardedAd::Placement::Daily_Free_Treasure; }
  std::string Headline() const override;
  Held<CardData> Content() const override;
  ShopGoods Grant() override;
};
