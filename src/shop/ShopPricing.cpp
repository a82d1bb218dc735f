/*
 * Turns the number of things a player owns into the price of the next one, by looking up its
 * number, counted from 1, in a table of bands. Cards and items are counted directly; heroes leave
 * out the free starters and have one table for gold and one for treasure.
 */
#include "shop/ShopPricing.h"

#include <algorithm>
#include <string>

#include "platform/base/Log.h"

// The bands of each table must rise without gaps: a number that fell into a gap would get the last
// band's price.
const List<ShopPricing::Band> ShopPricing::CardBands{
    {1, 12, 70}, {13, 25, 275}, {26, 35, 750}, {36, 40, 1000}};
const List<ShopPricing::Band> ShopPricing::ItemBands{
    {1, 12, 60}, {13, 25, 275}, {26, 35, 750}, {36, 40, 1000}};
const List<ShopPricing::Band> ShopPricing::HeroGoldBands{{1, 2, 700}, {3, 4, 1000}, {5, 6, 1500}};
const List<ShopPricing::Band> ShopPricing::HeroTreasureBands{{1, 2, 6}, {3, 4, 10}, {5, 6, 20}};

int ShopPricing::GetBandPrice(int index1Based, const List<Band>& bands) {
  if (bands.IsEmpty()) return 0;
  const int band = bands.FindIndex([&](const Band& each) { return each.Contains(index1Based); });
  // Beyond the table the last price stays: item 41 costs 1000, as item 40 does. A number below the
  // first band would get it too, which is why GetHeroPrices deals with those itself.
  return band < 0 ? bands.Last().price : bands[band].price;
}

int ShopPricing::GetNextNonStarterHeroIndex(int totalHeroesOwnedIncludingStarters, int freeStarterHeroes) {
  const int paidFor = totalHeroesOwnedIncludingStarters - freeStarterHeroes;
  Log(std::to_string(totalHeroesOwnedIncludingStarters) + " heroes owned, " + std::to_string(paidFor) +
      " without the starters");
  return paidFor + 1;
}

void ShopPricing::GetHeroPrices(int alreadyOwnedHeroesTotal, int& gold, int& treasure) {
  // With three heroes owned, two of them starters, the next is the 2nd paid one: 700 gold or 6
  // treasure. With four it is the 3rd: 1000 or 10. With one the number is 0, and both prices are
  // zero.
  const int next = GetNextNonStarterHeroIndex(alreadyOwnedHeroesTotal, FreeStarterHeroes);
  gold = next <= 0 ? 0 : GetBandPrice(next, HeroGoldBands);
  treasure = next <= 0 ? 0 : GetBandPrice(next, HeroTreasureBands);
}

int ShopPricing::GetPriceGold(UnlockType type, int alreadyOwnedCount) {
  if (type == UnlockType::Card) return GetBandPrice(alreadyOwnedCount + 1, CardBands);
  if (type == UnlockType::Item) return GetBandPrice(alreadyOwnedCount + 1, ItemBands);
  if (type != UnlockType::Hero) return 0;
  int gold = 0, treasure = 0;
  GetHeroPrices(alreadyOwnedCount, gold, treasure);
  return gold;
}

int ShopPricing::GetPriceTreasure(UnlockType type, int alreadyOwnedHeroesTotal) {
  int gold = 0, treasure = 0;
  if (type == UnlockType::Hero) GetHeroPrices(alreadyOwnedHeroesTotal, gold, treasure);
  return treasure;
}

int ShopPricing::EstimatePaidPurchasesFromTotalUnlocked(int totalUnlocked, int freeEveryN) {
  // With 10 unlocked and every fifth free, 10 - 2 = 8 were paid for. Zero means that none is free,
  // and is caught before the division.
  return std::max(0, totalUnlocked - (freeEveryN == 0 ? 0 : totalUnlocked / freeEveryN));
}
