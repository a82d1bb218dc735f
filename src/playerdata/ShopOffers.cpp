/*
 * Draws the merchant's shelf into the player's save, tells when its 12 hours are over, and decides
 * what can still be sold. Replace calls Draw, which reads the player's collection and the fixed
 * offers; Update, RemoveUnfillablePacks and IsShown later hold that shelf against what the player
 * has come to own. Draw has to set Records().shopData halfway, because packs are measured against
 * what already lies there. Only MendPeriod calls Save, so after other changes that is up to the
 * caller.
 */
#include "playerdata/ShopOffers.h"

#include <cstdio>

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Player.h"

using Offer = ShopOffers::Offer;
using enum ShopItemData::ShopOfferType;

namespace {

// Inclusive: with 39 bought spells no look is offered, with 40 one may be.
constexpr int spellsForVariantOffer = 40;

Unlocks& Owned() { return *Player().unlocks; }

// "2026-12-22T09:30:00.0000000+01:00"
std::string WithZone(const DateTime& local) {
  // The sign is taken from the whole difference, since -30 minutes give 0 hours and would lose it:
  // this way they become -00:30.
  const int64_t minutes = (local.seconds - local.ToUtc().seconds) / 60;
  char zone[16];
  std::snprintf(zone, sizeof zone, "%c%02d:%02d", minutes < 0 ? '-' : '+', int(std::abs(minutes) / 60),
                int(std::abs(minutes) % 60));
  return local.Text() + ".0000000" + zone;
}

// None when every spell shines in all ways already.
Held<SpellVariantOfferData> DrawVariant() {
  // Only spells with a look still missing are drawn from, so that the filter below has something
  // left to choose.
  const auto spells = Owned().GetUnlockedSpellNamesWithOpenVariants();
  if (spells.IsEmpty()) return {};
  const Held<SpellVariantOfferData> variant = New<SpellVariantOfferData>();
  variant->cardName = ListExtensions::GetRandom(spells);
  const auto owned = Player().GetUnlockedVariantsForCard(variant->cardName);
  variant->cardVariant =
      ListExtensions::GetRandom(ValuesOf<UnlockedSpellCardVariantData::CardVariant>().Where(
          [&](auto one) { return !owned.Contains(one); }));
  return variant;
}

int Discount() {
  ShopDiscountData& discounts = *Records().ShopDiscountData;
  // Asking makes the roll, and the percentage counts only when the answer is yes; otherwise the
  // offer keeps its full price.
  return discounts.CheckForDiscount() ? discounts.discountPercentage : 0;
}

// A hero offer must have its HeroData here; Update clears out those without it before it asks.
bool IsOwned(const ShopItemData& offer) {
  switch (offer.shopOfferType) {
    case CardOfferHorizontal:
    case CardOfferVertical:
      return Owned().unlockedSpellCards.Contains(offer.CardName);
    case ItemOfferHorizontal:
    case ItemOfferVertical:
      return Owned().unlockedItems.Contains(offer.itemName);
    case HeroOffer:
      return Owned().unlockedHeroes.Contains(offer.HeroData->heroName);
    default:
      return false;
  }
}

// What its type sells is there.
bool HasContent(const ShopItemData& offer) {
  switch (offer.shopOfferType) {
    case HeroOffer:
      return bool(offer.HeroData);
    case SpellVariantOffer:
      return bool(offer.spellVariantOfferData);
    case FreeCurrencyOffer:
      return bool(offer.freeCurrencyOfferData);
    case ChestOffer:
      return offer.FreeChestOfferData && offer.FreeChestOfferData->chestCardData;
    case StarterOffer:
      return bool(offer.starterOfferData);
    case BoosterPackOffer:
      return bool(offer.boosterPackOfferData);
    case ChestPackOffer:
      return bool(offer.chestPackOfferData);
    default:
      return true;
  }
}

// Goes by the content that is set, not by the type; an offer with neither pack can't be filled.
bool CanFillPack(const ShopItemData& offer) {
  if (const auto& starter = offer.starterOfferData)
    return ShopOffers::CanFill(starter->cardAmount, starter->itemAmount);
  if (const auto& booster = offer.boosterPackOfferData)
    return ShopOffers::CanFill(booster->cardAmount, booster->itemAmount);
  return false;
}

}  // namespace

List<Offer>& ShopOffers::Current() { return Records().shopData->currentShopItems; }

// ---------------------------------------------------------------- drawing a list

Held<ShopData> ShopOffers::Draw(bool isNewPeriod) {
  const Held<ShopData> shelf = New<ShopData>();
  SeededRandom chance;
  const auto add = [&](Type type) {
    Log("Add offer: " + NameOf(type));
    const Offer offer = New<ShopItemData>();
    offer->shopOfferType = type;
    shelf->currentShopItems.Add(offer);
    return offer;
  };
  // Both pools are fetched before the first offer is made, as the layout of the spell depends on
  // whether there are items.
  const auto spells = Player().GetPossibleCardsToUnlockFromCollection();
  const auto items = Player().GetPossibleItemsToUnlockFromCollection();
  const bool hasBoth = !spells.IsEmpty() && !items.IsEmpty();  // then they lie side by side
  if (!spells.IsEmpty()) {
    const Offer offer = add(hasBoth ? CardOfferVertical : CardOfferHorizontal);
    offer->CardName = ListExtensions::GetRandomWithSeed(spells, chance);
    offer->discountPercentage = Discount();
  }
  if (!items.IsEmpty()) {
    const Offer offer = add(hasBoth ? ItemOfferVertical : ItemOfferHorizontal);
    offer->itemName = ListExtensions::GetRandomWithSeed(items, chance);
    offer->discountPercentage = Discount();
  }
  if (const auto heroes = Player().GetPossibleHeroesToUnlock(); !heroes.IsEmpty())
    add(HeroOffer)->HeroData = ListExtensions::GetRandomWithSeed(heroes, chance);
  if (Owned().pouchState->Level != EconomyData::PouchLevel::Level3_Expensive) add(VevozoUpgradeOffer);

  const ShopOfferData& always = *Records().shopOfferData;
  add(ChestPackOffer)->chestPackOfferData = always.chestPackOffers.First();
  // The packs leave out what lies beside them on this shelf.
  Records().shopData = shelf;
  // CanFill goes through Current(), so it must not be asked before shopData is the new shelf. With
  // 5 spells left to find and one of them on the shelf, 4 remain: given enough items, a pack with
  // 4 spells is added and one with 5 isn't.
  const Held<StarterOfferData> starter = always.starterOffers.First();
  if (!Records().hasPurchasedStarterOffer && CanFill(starter->cardAmount, starter->itemAmount))
    add(StarterOffer)->starterOfferData = starter;
  const Held<BoosterPackOfferData> booster = always.boosterPackOffers.First();
  if (!Records().hasPurchasedBoosterOffer && CanFill(booster->cardAmount, booster->itemAmount))
    add(BoosterPackOffer)->boosterPackOfferData = booster;
  if (Owned().GetAllPurchasedSpellCardNames().Count() >= spellsForVariantOffer)
    if (const Held<SpellVariantOfferData> variant = DrawVariant())
      add(SpellVariantOffer)->spellVariantOfferData = variant;
  if (!isNewPeriod) return shelf;

  if (Chance::Range(1, 101) < BallancingData::freeCurrencyPackSpawnChance)
    add(FreeCurrencyOffer)->freeCurrencyOfferData =
        ListExtensions::GetRandomWithSeed(always.freeCurrencyOffers, chance);
  // Of the free offers, the chest comes with every new period; the currency above depends on a
  // roll.
  const Held<FreeChestOfferData> chest = New<FreeChestOfferData>();
  chest->chestCardData =
      New<CardData>(CardClass::chest, 0, ListExtensions::GetRandom(ChestManager::ChestTypes()));
  add(ChestOffer)->FreeChestOfferData = chest;
  return shelf;
}

void ShopOffers::Replace(bool isNewPeriod, const DateTime& now) {
  // A refresh within the period leaves the date alone, so it doesn't delay the next list.
  if (isNewPeriod) Records().shopRefreshDateString = WithZone(now);
  Records().shopData = Draw(isNewPeriod);
  Log("Save Shop data: " + Records().shopRefreshDateString + " with amount " +
      std::to_string(Current().Count()));
}

// ---------------------------------------------------------------- time

// A time that can't be read is none: the next list then begins a period.
bool ShopOffers::IsNewPeriod(const DateTime& now) {
  // A shelf begun at 08:00 UTC still holds at 19:59:59, after 43199 seconds, and is over at
  // 20:00:00.
  DateTime last;
  return !PersistentDataManager::TryParseSavedDate(Records().shopRefreshDateString, last) ||
         now.ToUtc().seconds - last.seconds >= period;
}

void ShopOffers::MendPeriod(const DateTime& now) {
  // Without this, a saved 15:00 read at 10:00 UTC would hold the shelf until 03:00 instead of
  // 22:00. Dates that can't be read are left to IsNewPeriod.
  DateTime last;
  if (!PersistentDataManager::TryParseSavedDate(Records().shopRefreshDateString, last) || last <= now.ToUtc())
    return;
  Records().shopRefreshDateString = WithZone(now);
  Player().Save();
}

DateTime ShopOffers::NextPeriod() {
  DateTime last;
  PersistentDataManager::TryParseSavedDate(Records().shopRefreshDateString, last);
  return last.AddSeconds(period);
}

// ---------------------------------------------------------------- what becomes of the offers

void ShopOffers::Update() {
  // Empty entries must go first, since the loop and IsOwned look into each offer without a check.
  Current().RemoveAll([](const Offer& offer) { return !offer || !HasContent(*offer); });  // of a damaged save
  for (const Offer& offer : Current()) {
    if (IsOwned(*offer)) offer->offerWasPurchased = true;
    // A look that was bought here is owned too, so only unsold offers are swapped.
    const Held<SpellVariantOfferData> variant = offer->spellVariantOfferData;
    if (variant && !offer->offerWasPurchased &&
        Owned().CheckIfSpellVariantIsUnlocked(variant->cardName, variant->cardVariant))
      offer->spellVariantOfferData = DrawVariant();
  }
  // A second pass, as DrawVariant gives nothing when no look is left.
  Current().RemoveAll([](const Offer& offer) { return !HasContent(*offer); });
}

bool ShopOffers::RemoveUnfillablePacks() {
  // Found first and removed afterwards, because CanFillPack reads the same list that RemoveAll
  // changes.
  const List<Offer> unfillable = Current().Where([](const Offer& offer) {  // it looks at the whole shelf
    return (offer->shopOfferType == StarterOffer || offer->shopOfferType == BoosterPackOffer) &&
           !offer->offerWasPurchased && !CanFillPack(*offer);
  });
  return Current().RemoveAll([&](const Offer& offer) { return unfillable.Contains(offer); }) > 0;
}

// What is bought once and for all stays to be seen, the rest has left the shelf.
bool ShopOffers::IsShown(const Offer& offer) {
  // Spells and items stay, even when sold, while the collection has some left to unlock; heroes,
  // free offers and looks go once they are bought.
  switch (offer->shopOfferType) {
    case CardOfferHorizontal:
    case CardOfferVertical:
      return Player().GetAmountOfUnlockableCollectionCards({}) > 0;
    case ItemOfferHorizontal:
    case ItemOfferVertical:
      return Player().GetAmountOfUnlockableCollectionItems({}) > 0;
    case VevozoUpgradeOffer:
      return Owned().pouchState->Level != EconomyData::PouchLevel::Level3_Expensive;
    case ChestPackOffer:
      return true;
    case StarterOffer:
    case BoosterPackOffer:
      return !offer->offerWasPurchased && CanFillPack(*offer);
    case CurrencyPurchaseOffer:
    case RemoveAdsOffer:
      return false;
    default:
      return !offer->offerWasPurchased;
  }
}

// ---------------------------------------------------------------- packs

List<SpellName> ShopOffers::SpellsForPacks() {
  // Offers of other kinds have CardName none, so they exclude no real spell.
  return Player().GetPossibleCardsToUnlockFromCollection().Where([](SpellName spell) {
    return !Current().Any([&](const Offer& offer) { return offer->CardName == spell; });
  });
}

List<ItemName> ShopOffers::ItemsForPacks() {
  return Player().GetPossibleItemsToUnlockFromCollection().Where([](ItemName item) {
    return !Current().Any([&](const Offer& offer) { return offer->itemName == item; });
  });
}

bool ShopOffers::CanFill(int spells, int items) {
  // Each count must be met by itself: 5 items to spare don't make up for a missing spell. A need
  // of 0 is met at once.
  return SpellsForPacks().Count() >= spells && ItemsForPacks().Count() >= items;
}
