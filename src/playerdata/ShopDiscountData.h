#pragma once
#include "platform/base/Fields.h"

// Rolls whether a card or an item in the shop is cheaper. The shop asks it for each offer that it makes.
struct ShopDiscountData : Record {
  FIELDS(ShopDiscountData)
  FIELD(int, discountPercentage) = 0;  // the last one that was rolled

  bool CheckForDiscount();

 private:  // and not saved
  int shopRefreshes = 0;
  float discountBaseChance = 10, discountChanceIncreasePerRefresh = 8;  // in percent
  int pityThreshold = 10;
};
