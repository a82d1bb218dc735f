#pragma once
#include "shop/CollectionOfferRow.h"

// Sells one spell of the collection. The merchant's lesson goes on with it.
class CardPurchaseItemController : public CollectionOfferRow {
 public:
  Ref<Card> card;
  void Setup() override;
  FIELDS(CardPurchaseItemController)

 protected:
  Thing Describe() override;
  Co CoBuy() override;
};
