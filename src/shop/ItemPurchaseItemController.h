#pragma once
#include "shop/CollectionOfferRow.h"

class InventoryItem;

// Sells one item of the collection.
class ItemPurchaseItemController : public CollectionOfferRow {
 public:
  Ref<InventoryItem> item;
  void Setup() override;
  FIELDS(ItemPurchaseItemController)

 protected:
  Thing Describe() override;
  Co CoBuy() override;
};
