/*
 * Fills the general save data with the shop's offers, the tutorial's chapters and the first week,
 * and rolls for a discount. The offers are replaced as a whole: `OfferForEach` makes one for each
 * name and takes its amounts by number from `BallancingData`. The chapters are merged instead, so
 * that the player's progress stays, and the week is stored only once.
 */
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "playerdata/BallancingData.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/WeeklyRewardData.h"

// What is made anew at every start, after the save was read: the shop's fixed offers, and what a new player
// lacks.

namespace {

// One offer for each name, in their order; `fill` sets its amounts.
template <class Offer, class Name>
List<Held<Offer>> OfferForEach(Name Offer::*name, void (*fill)(Offer& offer, int index)) {
  // `Name` follows from the given member, so the offer's own list of names decides how many are
  // made.
  return ValuesOf<Name>().Select([&](Name value) {
    const Held<Offer> offer = New<Offer>();
    (*offer).*name = value;
    // The name's number is the index into the amounts, so a new name needs an entry in each list
    // that its `fill` reads.
    fill(*offer, int(value));
    return offer;
  });
}

}  // namespace

void PersistentDataManager::SetupCurrencyPurchaseData() {
  // The plus turns the lambda into a plain function pointer; without it the compiler couldn't
  // match it to `fill` while working out the template's types.
  generalSaveData->shopOfferData->currencyPurchaseData = OfferForEach(
      &CurrencyPurchaseData::currencyPurchaseName, +[](CurrencyPurchaseData& offer, int i) {
        offer.currencyAmount = BallancingData::shopCurrencyAmounts[i];
        offer.valuePercentageAmount = BallancingData::shopCurrencyPercentageBonus[i];
        offer.goldBonusAmount = BallancingData::shopCurrencyGoldBonus[i];
      });
}

void PersistentDataManager::SetupStarterOffers() {
  // These five lists have one entry each, enough for a single name.
  generalSaveData->shopOfferData->starterOffers = OfferForEach(
      &StarterOfferData::starterOfferName, +[](StarterOfferData& offer, int i) {
        offer.currencyAmount = BallancingData::shopStarterOfferAmount[i];
        offer.valuePercentageAmount = BallancingData::shopStarterOfferPercentageBonus[i];
        offer.bonusGoldAmount = BallancingData::shopStarterOfferGoldBonus[i];
        offer.cardAmount = BallancingData::shopStarterOfferCards[i];
        offer.itemAmount = BallancingData::shopStarterOfferItems[i];
      });
}

void PersistentDataManager::SetupBoosterPackOffers() {
  generalSaveData->shopOfferData->boosterPackOffers = OfferForEach(
      &BoosterPackOfferData::boosterPackOfferName, +[](BoosterPackOfferData& offer, int i) {
        offer.cardAmount = BallancingData::shopBoostPackerOfferCards[i];
        offer.itemAmount = BallancingData::shopBoostPackerOfferItems[i];
      });
}

void PersistentDataManager::SetupFreeCurrencyOfferData() {
  generalSaveData->shopOfferData->freeCurrencyOffers = OfferForEach(
      &FreeCurrencyOfferData::freeCurrencyOfferName, +[](FreeCurrencyOfferData& offer, int i) {
        offer.currencyAmount = BallancingData::shopFreeCurrencyOfferAmount[i];
      });
}

void PersistentDataManager::SetupChestPackOffers() {
  // Each gets seven chests whatever its name, hence no index.
  generalSaveData->shopOfferData->chestPackOffers = OfferForEach(
      &ChestPackOfferData::chestPackOfferName,
      +[](ChestPackOfferData& offer, int) { offer.chestAmount = 7; });
}

bool ShopDiscountData::CheckForDiscount() {
  // In percent, and higher with each refresh since the last discount.
  const float chance = discountBaseChance + discountChanceIncreasePerRefresh * float(shopRefreshes);
  // From `pityThreshold` refreshes on, the roll no longer matters and the discount is certain. A
  // miss leaves the count as it is; raising it is the caller's part.
  if (Chance::Range(0.0f, 100.0f) >= chance && shopRefreshes < pityThreshold) return false;
  // After a hit the chance climbs again from its base.
  shopRefreshes = 0;
  discountPercentage = ListExtensions::GetRandom(BallancingData::discountPercentages);
  return true;
}

// A chapter stands at its own number. Those that a saved list lacks are open when the one before is done.
void PersistentDataManager::SetupTutorialData() {
  constexpr int chapters = 25;
  List<Held<TutorialChapterData>>& saved = generalSaveData->tutorialData->tutorialChapterData;
  List<Held<TutorialChapterData>> list;
  for (int i = 0; i < chapters; ++i) {
    // Looked up by its number, not its place, so a saved list may have gaps or another order.
    Held<TutorialChapterData> chapter =
        saved.Find([&](const Held<TutorialChapterData>& one) { return one->index == i; });
    if (!chapter) {
      chapter = New<TutorialChapterData>();
      chapter->index = i;
      // Each pass adds one chapter, so the last in `list` is number i - 1. The first is tested
      // before, while the list is still empty.
      chapter->isAvailable = i == 0 || list.Last()->isCompleted;
    }
    list.Add(chapter);
  }
  // The new list holds exactly 0 to 24 in order; saved chapters with other numbers fall away.
  saved = list;
}

void PersistentDataManager::SetupWeeklyData() {
  if (generalSaveData->hasSetCurrentWeekly) return;
  WeeklyRewardData::StoreWeekOf(DateTime::Now());
  // Set before `Save`, so that the next start finds it and leaves the week alone.
  generalSaveData->hasSetCurrentWeekly = true;
  Log("Current Weekly: " + std::to_string(generalSaveData->currentWeekly));
  Save();
}
