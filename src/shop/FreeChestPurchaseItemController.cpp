/*
 * Supplies the free chest's fee, headline and goods to FreeOfferRow. Grant doesn't open the chest:
 * it adds it to the pending ones and reports hasChests, which the base row passes to the shop.
 */
#include "shop/FreeChestPurchaseItemController.h"

#include "platform/text/Localization.h"
#include "playerdata/BallancingData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"

DESCRIBE(FreeChestPurchaseItemController)

int FreeChestPurchaseItemController::Fee() const { return BallancingData::shopFreeChestFee; }

std::string FreeChestPurchaseItemController::Headline() const {
  return Localization::Get("shopmenu.chestoffer");
}

ShopGoods FreeChestPurchaseItemController::Grant() {
  Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(
      Content(), ChestManager::ChestSource::Purchase, true, false, false, false, false));
  return {.hasChests = true};
}
