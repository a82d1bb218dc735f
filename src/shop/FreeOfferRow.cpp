#include "shop/FreeOfferRow.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/screens/CurrencySelectionMenuController.h"

DESCRIBE(FreeOfferRow, buyButton, buyButtonText, overlay, headlineText, card)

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
  using enum CurrencySelectionData::CurrencySelectionType;
  if (Gold() >= Fee()) {
    const auto chooser = CurrencySelectionMenuController::Ask({{ads, 1}, {currency, Fee()}});
    co_await Until([chooser] { return chooser->IsAnswered(); });
    if (chooser->selectedType == currency) co_return Take(Fee());
    if (chooser->selectedType == canceled) co_return;
  }
  const Held<RewardedAd> ad = RewardedAd::Show(Placement());
  co_await ad;
  if (ad->isWatched) Take(0);
}

void FreeOfferRow::Take(int gold) {
  if (IsSold() || Gold() < gold) return;
  ShopGoods goods;
  {
    const OneSave together;
    if (gold > 0) Player().unlocks->RemoveGoldFromVevozo(gold);
    goods = Grant();
    offer->offerWasPurchased = true;
  }
  shopMenu->Unpack(goods);
}
