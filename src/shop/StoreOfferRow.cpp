/*
 * Puts the store's price on the buy button and hands a tap to the store, for the product that the
 * derived row names.
 */
#include "shop/StoreOfferRow.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(StoreOfferRow)

std::string StoreOfferRow::PriceOf(Product product) {
  const Ref<TavroIAPManager> store = TavroIAPManager::Instance;
  return store ? store->GetLocalizedPriceForPurchaseType(product) : "";
}

void StoreOfferRow::SetupButton() {
  buyButtonText->SetText(Localization::Get("button.buy") + " " + PriceOf(Sold()));
}

Co StoreOfferRow::CoBuy() { return CoBuyInStore(Sold()); }

Co StoreOfferRow::CoBuyInStore(Product product) {
  using enum TavroIAPManager::PurchaseState;
  const Ref<TavroIAPManager> store = TavroIAPManager::Instance;
  store->Buy(product);
  // Buy sets the state before it returns, so the result of an earlier purchase can't end this
  // wait.
  co_await Until([store] { return !store || store->currentPurchaseState != purchaseInProgress; });
}
