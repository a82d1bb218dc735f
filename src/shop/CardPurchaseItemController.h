#pragma once
#include "platform/base/Event.h"
#include "shop/CollectionOfferRow.h"

// Sells one spell of the collection.
class CardPurchaseItemController : public CollectionOfferRow {
 public:
  FIELDS(CardPurchaseItemController, CollectionOfferRow)
  static inline Event<> OnBuying, OnBought;  // it is unpacked, or there was too little gold
  FIELD(Ref<Card>, card);
  void Setup() override;

 protected:
  Thing Describe() override;
  Co CoBuy() override;
};
