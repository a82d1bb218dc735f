/*
 * Plain records for what an offer holds, and a catalogue of the fixed ones. ShopOffers::Draw takes
 * the first chest, starter and booster pack from the catalogue and one of the free currency offers
 * by chance, and puts them into a ShopItemData. The free chest and the spell variant are made
 * while the shelf is drawn, so the catalogue has no list for them.
 */
#pragma once
#include "gamedata/CardData.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

// What each kind of offer in the shop contains.

struct CurrencyPurchaseData : Record {
  FIELDS(CurrencyPurchaseData)
  ENUM(CurrencyPurchaseName, currencyPurchase1, currencyPurchase2, currencyPurchase3)
  FIELD(CurrencyPurchaseName, currencyPurchaseName) = CurrencyPurchaseName::currencyPurchase1;
  FIELD(int, currencyAmount) = 0;
  FIELD(int, valuePercentageAmount) = 0;  // the bonus that is shown; 0: none
  FIELD(int, goldBonusAmount) = 0;
};

struct StarterOfferData : Record {
  FIELDS(StarterOfferData)
  ENUM(StarterOfferName, StarterOffer1)
  FIELD(StarterOfferName, starterOfferName) = StarterOfferName::StarterOffer1;
  FIELD(bool, offerWasPurchased) = false;
  // Spells and items must both be left in these amounts beside the shelf, or ShopOffers::CanFill
  // keeps the pack from being offered.
  FIELD(int, cardAmount) = 0;
  FIELD(int, itemAmount) = 0;
  FIELD(int, currencyAmount) = 0;  // treasure
  FIELD(int, valuePercentageAmount) = 0;
  FIELD(int, bonusGoldAmount) = 0;
};

struct BoosterPackOfferData : Record {
  FIELDS(BoosterPackOfferData)
  ENUM(BoosterPackOfferName, BoosterPackOffer1)
  FIELD(BoosterPackOfferName, boosterPackOfferName) = BoosterPackOfferName::BoosterPackOffer1;
  FIELD(bool, offerWasPurchased) = false;
  FIELD(int, cardAmount) = 0;
  FIELD(int, itemAmount) = 0;
};

struct ChestPackOfferData : Record {
  FIELDS(ChestPackOfferData)
  ENUM(ChestPackOfferName, ChestPackOffer1)
  FIELD(ChestPackOfferName, chestPackOfferName) = ChestPackOfferName::ChestPackOffer1;
  FIELD(bool, offerWasPurchased) = false;
  FIELD(int, chestAmount) = 0;
};

struct FreeCurrencyOfferData : Record {
  FIELDS(FreeCurrencyOfferData)
  ENUM(FreeCurrencyOfferName, freeCurrencyOffer1)
  FIELD(FreeCurrencyOfferName, freeCurrencyOfferName) = FreeCurrencyOfferName::freeCurrencyOffer1;
  FIELD(int, currencyAmount) = 0;  // treasure
};

struct FreeChestOfferData : Record {
  // Without a card inside, the offer counts as damaged and ShopOffers::Update takes it off the
  // shelf.
  FIELDS(FreeChestOfferData)
  FIELD(Held<CardData>, chestCardData);
};

struct SpellVariantOfferData : Record {
  // The spell is one that the player already has; what is sold is a look he lacks.
  FIELDS(SpellVariantOfferData)
  FIELD(CardAbility::CardName, cardName) = CardAbility::CardName::none;
  FIELD(UnlockedSpellCardVariantData::CardVariant,
        cardVariant) = UnlockedSpellCardVariantData::CardVariant::normal;
};

// The offers that never change. They are made anew at every start; those of a saved file are never used.
struct ShopOfferData : Record {
  FIELDS(ShopOfferData)
  FIELD(List<Held<CurrencyPurchaseData>>, currencyPurchaseData);
  // Draw takes the first entry without a check, so there must be at least one.
  FIELD(List<Held<StarterOfferData>>, starterOffers);
  FIELD(List<Held<FreeCurrencyOfferData>>, freeCurrencyOffers);
  FIELD(List<Held<BoosterPackOfferData>>, boosterPackOffers);
  FIELD(List<Held<ChestPackOfferData>>, chestPackOffers);
};
