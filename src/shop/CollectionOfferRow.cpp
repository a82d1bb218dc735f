/*
 * Lays out a row for something sold for gold and takes the payment. Setup asks the derived row for
 * its Thing and works out the discounted price, which SetupButton shows and TakeGoldFor charges.
 * The derived row passes in the unlocking itself.
 */
#include "shop/CollectionOfferRow.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "table/cards/TextUtility.h"

DESCRIBE(CollectionOfferRow)

void CollectionOfferRow::Setup() {
  // At 25 percent off, a price of 99 loses 24, not 24.75, and becomes 75.
  const Thing thing = Describe();
  // The discount is rounded down, not the price.
  price = thing.price - thing.price * offer->discountPercentage / 100;
  nameText->SetText(Localization::Get(thing.name + ".name"));
  descText->SetText(thing.description);
  setNameText->SetText(Localization::Get(thing.pack + ".name"));
  UpdateProgressBar(thing.owned, thing.inPack);
  ShopOfferRow::Setup();
  packUI->SetActive(!IsSold());
  DiscountUI->SetActive(!IsSold() && offer->discountPercentage > 0);
  discountText->SetText("-" + std::to_string(offer->discountPercentage) + "%");
}

// A lowered price is as white as the badge above it.
void CollectionOfferRow::SetupButton() {
  const char* color = offer->discountPercentage > 0 ? "#ColorWhite" : "#ColorGold";
  buyButtonText->SetText(Localization::Get("button.buy") + " " +
                         Price(color, TextUtility::GetIconForText(TextUtility::TextIcon::currency), price,
                               Gold() >= price));
}

void CollectionOfferRow::UpdateProgressBar(int progress, int total) {
  // The total must not be zero. For 3 of 8 the part is 0.375, and the text reads 3/8 (38%), as
  // lround takes 37.5 upwards.
  const float part = float(progress) / float(total);
  progressText->SetText(std::to_string(progress) + "/" + std::to_string(total) + " (" +
                        std::to_string(std::lround(part * 100)) + "%)");
  progressBar->SetFilledPart(part);
}

bool CollectionOfferRow::TakeGoldFor(const std::function<void()>& unlock) {
  // A sold offer is refused silently; too little gold is shown on the shop's gold text.
  if (IsSold()) return false;
  if (Gold() < price) {
    ShowEmptyPurse(shopMenu->goldText);
    return false;
  }
  // Payment, unlocking and the mark on the offer all happen while this object lives, so none of
  // them should move out of its scope.
  const OneSave together;
  Player().unlocks->RemoveGoldFromVevozo(price);
  unlock();
  offer->offerWasPurchased = true;
  return true;
}
