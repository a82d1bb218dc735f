/*
 * Price lookups without state of their own, over constant tables of bands. Callers pass how many
 * they own, not the number of the next one, except to GetBandPrice, which expects the latter.
 * GetHeroPrices gives gold and treasure together, so both belong to the same hero.
 */
#pragma once
#include "platform/base/Enum.h"
#include "platform/base/List.h"

// What the next spell card, item or hero costs, by how many the player owns.
struct ShopPricing {
  ENUM(UnlockType, Card, Item, Hero)
  struct Band {
    // Both ends belong to the band: {13, 25, 275} holds 13 as well as 25.
    int startInclusive, endInclusive, price;
    bool Contains(int index1Based) const {
      return startInclusive <= index1Based && index1Based <= endInclusive;
    }
    friend bool operator==(const Band&, const Band&) = default;
  };
  // Counts of heroes passed in must include these two, since they are subtracted here.
  static constexpr int FreeStarterHeroes = 2;
  static const List<Band> CardBands, ItemBands, HeroGoldBands, HeroTreasureBands;

  static int GetPriceGold(UnlockType type, int alreadyOwnedCount);
  static int GetPriceTreasure(UnlockType type, int alreadyOwnedHeroesTotal);  // spare
  static void GetHeroPrices(int alreadyOwnedHeroesTotal, int& gold, int& treasure);
  static int GetBandPrice(int index1Based, const List<Band>& bands);
  static int GetNextNonStarterHeroIndex(int totalHeroesOwnedIncludingStarters, int freeStarterHeroes);
  static int EstimatePaidPurchasesFromTotalUnlocked(int totalUnlocked, int freeEveryN);  // spare
};
