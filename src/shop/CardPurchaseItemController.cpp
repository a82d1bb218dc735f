/*
 * Shows one spell for sale and carries out its purchase. Describe supplies what the base row
 * displays and the price that TakeGoldFor later charges; CoBuy takes the gold, has the shop unpack
 * the spell and waits for that to end.
 */
#include "shop/CardPurchaseItemController.h"

#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "services/AnalyticsManager.h"
#include "shop/ShopMenuController.h"
#include "shop/ShopPricing.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"

DESCRIBE(CardPurchaseItemController)

void CardPurchaseItemController::Setup() {
  CollectionOfferRow::Setup();
  card->Setup(
      New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(offer->CardName)),
      false);
}

CollectionOfferRow::Thing CardPurchaseItemController::Describe() {
  const Unlocks& unlocks = *Player().unlocks;
  const auto pack = Player().GetCardCollectionPackDataFromCardName(offer->CardName);
  const auto isOwned = [&](SpellName spell) { return unlocks.unlockedSpellCards.Contains(spell); };
  // The progress counts the unlocked spells of this spell's own pack, but the price depends on how
  // many spells were purchased altogether.
  return {NameOf(offer->CardName),
          TextUtility::GetCardAbilityDescWithoutName(
              GameDataManager::Instance->GetCardAbilityWithName(offer->CardName)),
          NameOf(pack->collectionPackName),
          pack->collectionPackCardNames.CountOf(isOwned),
          pack->collectionPackCardNames.Count(),
          ShopPricing::GetPriceGold(ShopPricing::UnlockType::Card,
                                    unlocks.GetAllPurchasedSpellCardNames().Count())};
}

Co CardPurchaseItemController::CoBuy() {
  OnBuying.Raise();
  const Ref<ShopMenuController> shop = shopMenu;  // the row may go with the sale
  const SpellName spell = offer->CardName;
  // The unlock runs inside TakeGoldFor, only after the gold has been found sufficient. On false
  // nothing is reported or unpacked.
  if (TakeGoldFor([&] { Player().unlocks->UnlockSpellCard(spell, true); })) {
    if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportCardPurchased();
    shop->Unpack({.spells = {spell}});
    co_await Until([shop] { return !shop->IsUnpacking(); });
  }
  // Raised after a refusal too, so that each OnBuying gets its answer. The event is static and
  // needs nothing of the row, which may be gone by now.
  OnBought.Raise();
}
