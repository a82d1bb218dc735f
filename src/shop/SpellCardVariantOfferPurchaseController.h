#pragma once
#include "shop/ShopOfferRow.h"

// Sells a new shine for a spell that the player has, for treasure.
class SpellCardVariantOfferPurchaseController : public ShopOfferRow {
 public:
  Ref<Card> card;
  Ref<Text> headlineText, descText;
  void Setup() override;
  void SetupButton() override;
  FIELDS(SpellCardVariantOfferPurchaseController)

 protected:
  void OnCreated() override;
  Co CoBuy() override;
};
