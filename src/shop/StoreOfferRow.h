#pragma once
#include "shop/ShopOfferRow.h"
#include "shop/TavroIAPManager.h"

// The base of the rows that are paid with money. They only ask the store: the goods come by its notice
// (StoreGoods.h), whatever has become of the row.
class StoreOfferRow : public ShopOfferRow {
 public:
  FIELDS(StoreOfferRow, ShopOfferRow)
  FIELD(Ref<Text>, headlineText);
  void SetupButton() override;

 protected:
  using Product = TavroIAPManager::PurchaseType;
  virtual Product Sold() const = 0;
  Co CoBuy() override;
  static std::string PriceOf(Product product);  // "" when there is no store
  static Co CoBuyInStore(Product product);
};
