/*
 * Gives the game its economic numbers and two functions that turn a base price into the one to
 * pay. Single numbers have their values here, while the lists are only declared and get theirs in
 * the .cpp file.
 */
#pragma once
#include "platform/base/List.h"

// The economy's constants: prices, fees, chances and what the shop's offers hold. Fixed in code; nothing
// changes them while the game runs. What cards, items and heroes cost stands in shop/ShopPricing.cpp.
struct BallancingData {
  static constexpr int cardBaseCost = 60, itemBaseCost = 75, heroBaseCost = 500;  // spare
  static constexpr int freeCurrencyPackSpawnChance = 75, freeCurrencyDailyQuestValue = 50,
                       dailyQuestRerollFee = 300;
  static constexpr int chestBoostChance = 15, chestBoostFee = 1;
  static const List<int> freeCurrencyChestValue;  // spare
  // What a full share of purchases would add to the multiplier, by stage: 0.1 over the first 30%
  // adds 0.03, 8 over the next 30% adds 2.4, and 12 over the last 40% adds 4.8. The last price is
  // thus 8.23 times the base.
  static constexpr float slowIncreaseValue = 0.1f, mediumIncreaseValue = 8, highIncreaseValue = 12;
  static constexpr float shopRefreshAmountPerRotation = 3;  // spare
  static const List<int> vevozoStorageValues;
  static constexpr int vevozoBoostValue = 150;
  static constexpr int vevozoCooldown = 6;  // spare
  // Read by the number of the offer's name, so all three need an entry for each name.
  static const List<int> shopCurrencyAmounts, shopCurrencyPercentageBonus, shopCurrencyGoldBonus;
  static const List<int> shopStarterOfferAmount, shopStarterOfferPercentageBonus, shopStarterOfferGoldBonus;
  static const List<int> shopStarterOfferCards, shopStarterOfferItems, shopBoostPackerOfferCards,
      shopBoostPackerOfferItems;
  static constexpr int shopFreeChestFee = 800, shopFreeCurrencyFee = 800;
  static const List<int> shopFreeCurrencyOfferAmount, discountPercentages;
  static constexpr int maxDifficulty = 10;
  static constexpr int currencySaveChance = 75;
  static constexpr int gameFee = 250, restartFee = 300;
  static const List<int> catchUpFee;
  static constexpr int trialFee = 1;
  static constexpr int challengeStartFee = 250, challengeRestartFee = 250, challengeRerollFee = 300;
  static constexpr int draftRerollFee = 300, chestSaveFee = 300;  // spare
  static constexpr int spellVariantOfferTreasureCost = 2;

  // With nothing bought the multiplier is 1, but the base is still rounded: 62 becomes 60.
  static int GetTieredPrice(int basePrice, int maxPurchases, int alreadyPurchased,
                            float slow = slowIncreaseValue, float medium = mediumIncreaseValue,
                            float high = highIncreaseValue);
  static int RoundToNearest5(int price);
};
