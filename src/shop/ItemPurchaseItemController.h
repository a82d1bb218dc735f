/*
 * A shop row for a single item, with its own setup, description and purchase on top of the
 * collection row's.
 */
#pragma once
#include "shop/CollectionOfferRow.h"

class InventoryItem;

// Sells one item of the collection.
class ItemPurchaseItemController : public CollectionOfferRow {
 public:
  FIELDS(ItemPurchaseItemController, CollectionOfferRow)
  FIELD(Ref<InventoryItem>, item);
  void Setup() override;

 protected:
  Thing Describe() override;
  Co CoBuy() override;
};
