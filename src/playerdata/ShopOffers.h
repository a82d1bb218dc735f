#pragma once
#include <string>

#include "gamedata/Names.h"
#include "platform/base/DateTime.h"
#include "playerdata/ShopData.h"

// What the merchant has on her shelf: how the list of offers is drawn, when it is drawn anew, and which of
// them can still be sold. It knows nothing of the rows that show them (ShopMenuController.h).
struct ShopOffers {
  using Offer = Held<ShopItemData>;
  using Type = ShopItemData::ShopOfferType;

  static constexpr int64_t period = 12 * 3600;  // in seconds, from one list to the next
  static constexpr int refreshesByAd = 3;       // within a period

  // ---- the list
  static List<Offer>& Current();  // of the player's save
  // In the order in which they are shown, already in the player's save, since the packs look at what lies
  // beside them. The free ones come only with the list of a new period.
  static Held<ShopData> Draw(bool isNewPeriod);
  static void Replace(bool isNewPeriod, const DateTime& now);  // `now`: the trusted date, local

  // ---- time
  static bool IsNewPeriod(const DateTime& now);
  static DateTime NextPeriod();  // in UTC
  // One that lies ahead, after a wrong clock, has begun just now.
  static void MendPeriod(const DateTime& now);

  // ---- what becomes of them. Of these, none saves.
  static void Update();  // owned things count as sold; a shine that came from elsewhere makes way for another
  static bool RemoveUnfillablePacks();  // whether there was one
  static bool IsShown(const Offer& offer);

  // What a pack may still be filled with: not what lies on the shelf beside it.
  static List<SpellName> SpellsForPacks();
  static List<ItemName> ItemsForPacks();
  static bool CanFill(int spells, int items);
};
