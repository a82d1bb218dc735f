/*
 * Fills the row's text from the offer's pack, which must be there.
 */
#include "shop/BoosterPackPurchaseItemController.h"

DESCRIBE(BoosterPackPurchaseItemController)

void BoosterPackPurchaseItemController::Setup() {
  const BoosterPackOfferData& pack = *offer->boosterPackOfferData;
  Fill("shopmenu.boosterpack", pack.cardAmount, pack.itemAmount);
}
