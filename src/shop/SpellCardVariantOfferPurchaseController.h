#pragma once
#include "shop/ShopOfferRow.h"

// Sells a new shine for a spell that the player has, for treasure.
class SpellCardVariantOfferPurchaseController : public ShopOfferRow {
 public:
  FIELDS(SpellCardVariantOfferPurchaseController, ShopOfferRow)
  FIELD(Ref<Card>, card);
  FIELD(Ref<Text>, headlineText, descText);
  void Setup() override;
  void SetupButton() override;

 protected:
  void OnCreated() override;
  Co CoBuy() override;
};
