/*
 * Supplies the free treasure's fee, headline, card and goods to FreeOfferRow. The card and the
 * grant read the same amount from the offer, so the player gets what he was shown.
 */
#include "shop/FreeCurrencyPurchaseItemController.h"

#include "platform/text/Localization.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Player.h"
#include "table/cards/TextUtility.h"

DESCRIBE(FreeCurrencyPurchaseItemController)

int FreeCurrencyPurchaseItemController::Fee() const { return BallancingData::shopFreeCurrencyFee; }

std::string FreeCurrencyPurchaseItemController::Headline() const {
  // The tag in the translated term gives way to the treasure icon, in the colour of #ColorSpell.
  return Replace(Localization::Get("shopmenu.currencyoffer"), "#currency",
                 "<color=" + TextUtility::GetColorByTag("#ColorSpell") + ">" +
                     TextUtility::GetIconForText(TextUtility::TextIcon::treasure) + "</color>");
}

Held<CardData> FreeCurrencyPurchaseItemController::Content() const {
  return New<CardData>(CardClass::treasure, offer->freeCurrencyOfferData->currencyAmount);
}

ShopGoods FreeCurrencyPurchaseItemController::Grant() {
  // The treasure is booked here; the returned goods only say that there is some.
  Player().ChangeTreasure(offer->freeCurrencyOfferData->currencyAmount);
  return {.hasTreasure = true};
}
