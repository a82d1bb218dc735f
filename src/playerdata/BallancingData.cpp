/*
 * Holds the economy's lists and reckons prices that climb with the number already bought. Lists of
 * one offer belong together by index: the second currency offer is 17000, 20 and 2800.
 */
#include "playerdata/BallancingData.h"

#include "platform/base/Geometry.h"

const List<int> BallancingData::freeCurrencyChestValue{50, 75, 150};
const List<int> BallancingData::vevozoStorageValues{50, 75, 100, 125};
const List<int> BallancingData::shopCurrencyAmounts{4400, 17000, 62000};
const List<int> BallancingData::shopCurrencyPercentageBonus{0, 20, 40};
const List<int> BallancingData::shopCurrencyGoldBonus{0, 2800, 17700};
const List<int> BallancingData::shopStarterOfferAmount{15};
const List<int> BallancingData::shopStarterOfferPercentageBonus{20};
const List<int> BallancingData::shopStarterOfferGoldBonus{500};
const List<int> BallancingData::shopStarterOfferCards{3};
const List<int> BallancingData::shopStarterOfferItems{3};
const List<int> BallancingData::shopBoostPackerOfferCards{5};
const List<int> BallancingData::shopBoostPackerOfferItems{5};
const List<int> BallancingData::shopFreeCurrencyOfferAmount{1};
const List<int> BallancingData::discountPercentages{10, 20, 30};
const List<int> BallancingData::catchUpFee{250, 250, 250, 300, 400, 500};

int BallancingData::GetTieredPrice(int basePrice, int maxPurchases, int alreadyPurchased, float slow,
                                   float medium, float high) {
  // The share bought so far; `maxPurchases` mustn't be 0.
  const float part = float(alreadyPurchased) / float(maxPurchases);
  float multiplier = 1;
  if (part < 0.3f) {
    multiplier += part * slow;
  } else if (part < 0.6f) {
    // Each stage begins where the one before ended, so the price doesn't jump. With the default
    // slopes, a base of 100 and 5 of 10 bought, it is 1 + 0.03 + 0.2 * 8 = 2.63, so 263, rounded
    // to 265.
    multiplier += 0.3f * slow + (part - 0.3f) * medium;
  } else {
    multiplier += 0.3f * slow + 0.3f * medium + (part - 0.6f) * high;
  }
  return RoundToNearest5(RoundHalfEven(multiplier * float(basePrice)));
}

int BallancingData::RoundToNearest5(int price) { return RoundHalfEven(float(price) / 5.0f) * 5; }
