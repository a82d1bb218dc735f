/*
 * Fills a shop row with one collection item, its pack's progress and a gold price, and sells it.
 * Setup lets the base class do the common part before it gives the item its data. A purchase
 * unlocks the item inside the callback given to TakeGoldFor, then hands the name to the shop,
 * which reveals it.
 */
#include "shop/ItemPurchaseItemController.h"

#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "services/AnalyticsManager.h"
#include "shop/ShopMenuController.h"
#include "shop/ShopPricing.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"

DESCRIBE(ItemPurchaseItemController)

void ItemPurchaseItemController::Setup() {
  CollectionOfferRow::Setup();
  item->Setup(GameDataManager::Instance->GetInventoryItemDataFromName(offer->itemName));
}

CollectionOfferRow::Thing ItemPurchaseItemController::Describe() {
  const Unlocks& unlocks = *Player().unlocks;
  const auto pack = Player().GetItemCollectionPackDataFromCardName(offer->itemName);
  const auto isOwned = [&](ItemName one) { return unlocks.unlockedItems.Contains(one); };
  // The price follows all purchased items, not those of this pack: with 12 purchased, the next is
  // the 13th and costs 275.
  return {NameOf(offer->itemName),
          TextUtility::GetItemDescWithoutName(offer->itemName),
          NameOf(pack->collectionPackName),
          pack->collectionPackItemNames.CountOf(isOwned),
          pack->collectionPackItemNames.Count(),
          ShopPricing::GetPriceGold(ShopPricing::UnlockType::Item, unlocks.GetAllPurchasedItems().Count())};
}

Co ItemPurchaseItemController::CoBuy() {
  const ItemName name = offer->itemName;
  // When this fails, the purchase ends here: nothing is reported and nothing unpacked.
  if (!TakeGoldFor([&] { Player().unlocks->UnlockItem(name, true); })) co_return;
  if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportItemPurchased();
  shopMenu->Unpack({.items = {name}});
}
