/*
 * Runs the shared course of a free offer: ask for payment, take it, grant, mark as sold, unpack.
 * The derived row supplies the fee, the texts, the card and the goods.
 */
#include "shop/FreeOfferRow.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/screens/AdOrCoins.h"

DESCRIBE(FreeOfferRow)

void FreeOfferRow::OnCreated() { Tilt(card->object); }

void FreeOfferRow::Setup() {
  headlineText->SetText(Headline());
  card->Setup(Content(), false);
  ShopOfferRow::Setup();
}

void FreeOfferRow::SetupButton() {
  buyButtonText->SetText(Localization::Get("button.collect") + "<br>(" +
                         TextUtility::GetAdsDisplayTextWithCurrency(1, Fee()) + ")");
}

Co FreeOfferRow::CoBuy() {
  const Held<AdOrCoins> payment = AdOrCoins::Ask(AdOrCoins::Coin::currency, Fee(), Placement());
  co_await payment;
  // The offer may have been sold during the wait, so it is looked at again before anything is
  // taken.
  if (!payment->isAgreed || IsSold()) co_return;
  ShopGoods goods;
  {
    const OneSave together;
    payment->Take();
    goods = Grant();
    offer->offerWasPurchased = true;
  }
  // Outside the block, so that OneSave has ended before the unpacking starts.
  shopMenu->Unpack(goods);
}
