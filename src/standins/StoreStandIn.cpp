/*
 * Plays a store without a real one: prices are made up, and a purchase ends after a delay,
 * reported through onTransaction.
 */
#include "standins/StoreStandIn.h"

#include "platform/base/DateTime.h"
#include "platform/objects/Component.h"

namespace {

Co CoEnd(Held<StoreStandIn> store, StoreService::Transaction transaction, float seconds) {
  co_await Seconds(seconds);
  store->onTransaction.Raise(transaction);
}

}  // namespace

void StoreStandIn::Start(const List<std::string>& productIds, Reply<std::string, List<std::string>> done) {
  products.Clear();
  for (const std::string& id : productIds) {
    // Counted before the product is added: the first costs €1,99, the second €2,99.
    const int euros = 1 + products.Count();
    products.Add({id, "€" + std::to_string(euros) + ",99", "EUR", euros + 0.99});
  }
  CallNextFrame([done] { done("", {}); });
}

void StoreStandIn::Buy(const std::string& productId) {
  // The outcome is fixed here, so changing nextEnd during the wait affects later purchases only.
  if (seconds >= 0) ::Start(LastingOwner(), CoEnd(this, {productId, nextEnd, nextError, NewId()}, seconds));
}

void StoreStandIn::Finish(const std::string&, Reply<std::string> done) {
  CallNextFrame([done] { done(""); });
}

std::string StoreStandIn::NewId() {
  static int count = 0;
  return DateTime::UtcNow().Text() + " " + std::to_string(++count);
}
