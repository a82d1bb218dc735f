/*
 * Holds the merchant's shelf as it is saved: a list of offers and two flags for the shelf as a
 * whole. An offer is one record for all types; shopOfferType decides which of its other fields
 * count, and the rest stay at none or empty. ShopOffers fills the list and drops offers whose
 * content is missing.
 */
#pragma once
#include "gamedata/HeroData.h"
#include "playerdata/ShopOfferData.h"

// One offer on the merchant's shelf: what its type needs is set.
struct ShopItemData : Record {
  FIELDS(ShopItemData)
  ENUM(ShopOfferType, CardOfferHorizontal, CardOfferVertical, ItemOfferHorizontal, ItemOfferVertical,
       FreeCurrencyOffer, HeroOffer, CurrencyPurchaseOffer, VevozoUpgradeOffer, StarterOffer,
       BoosterPackOffer, ChestOffer, RemoveAdsOffer, ChestPackOffer, SpellVariantOffer)

  FIELD(ShopOfferType, shopOfferType) = ShopOfferType::CardOfferHorizontal;
  FIELD(CardAbility::CardName, CardName) = CardAbility::CardName::none;
  FIELD(InventoryItemData::InventoryItemName, itemName) = InventoryItemData::InventoryItemName::none;
  // The leading :: is needed because the field bears the name of its type.
  FIELD(Held<::HeroData>, HeroData);
  FIELD(int, discountPercentage) = 0;
  FIELD(bool, offerWasPurchased) = false;
  FIELD(Held<CurrencyPurchaseData>, currencyPurchaseData);
  FIELD(Held<StarterOfferData>, starterOfferData);
  FIELD(Held<FreeCurrencyOfferData>, freeCurrencyOfferData);
  FIELD(Held<BoosterPackOfferData>, boosterPackOfferData);
  FIELD(Held<::FreeChestOfferData>, FreeChestOfferData);
  FIELD(Held<ChestPackOfferData>, chestPackOfferData);
  FIELD(Held<SpellVariantOfferData>, spellVariantOfferData);
};

// What the merchant offers now.
struct ShopData : Record {
  FIELDS(ShopData)
  FIELD(List<Held<ShopItemData>>, currentShopItems);
  FIELD(bool, starterPackPurchased) = false;
  FIELD(bool, shopRefreshUsed) = false;
};
