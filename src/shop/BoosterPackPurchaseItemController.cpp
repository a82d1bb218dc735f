#include "shop/BoosterPackPurchaseItemController.h"

DESCRIBE_MORE(BoosterPackPurchaseItemController, PackPurchaseRow)

void BoosterPackPurchaseItemController::Setup() {
  const BoosterPackOfferData& pack = *offer->boosterPackOfferData;
  Fill("shopmenu.boosterpack", pack.cardAmount, pack.itemAmount);
}
