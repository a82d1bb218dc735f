#pragma once
#include "platform/device/Services.h"

// A store that sells everything for nothing, for tests and `./play --standins`. A test says how the next
// purchase ends and when; it may also tell of a transaction unasked, by `onTransaction`.
struct StoreStandIn : StoreService {
  State nextEnd = State::Purchased;
  std::string nextError;
  float seconds = 1;  // until it ends; below 0 it never does

  bool IsAvailable() override { return true; }
  void Start(const List<std::string>& productIds, Reply<std::string, List<std::string>> done) override;
  List<Product> Products() override { return products; }
  void Buy(const std::string& productId) override;
  void Finish(const std::string& transactionId, Reply<std::string> done) override;

 protected:
  static std::string NewId();

 private:
  List<Product> products;
};
