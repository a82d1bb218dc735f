/*
 * Ties a row to its shop and its offer, and keeps button and overlay in step with the offer's mark
 * that it is sold. Show must come first, since Setup, Buy and IsSold read what it stores. A tap
 * goes through Buy to the shop's Sell, which decides whether the purchase is started.
 */
#include "shop/ShopOfferRow.h"

#include "platform/base/Chance.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "table/cards/TextUtility.h"
#include "widgets/Jolt.h"

DESCRIBE(ShopOfferRow)

int ShopOfferRow::Gold() { return Player().unlocks->pouchState->currentFill; }
int ShopOfferRow::Treasure() { return Records().treasure; }

void ShopOfferRow::Show(Ref<ShopMenuController> shop, Held<ShopItemData> shown) {
  shopMenu = std::move(shop);
  offer = std::move(shown);
  buyButton->onClick.Join(this, [this] { Buy(); });
  // Money spent on one row changes what the player can pay on the others. A sold row's button is
  // hidden, so its caption is left alone.
  ShopMenuController::OnUpdateCurrency.Join(this, [this] {
    if (!IsSold()) SetupButton();
  });
  Setup();
}

void ShopOfferRow::Setup() {
  SetupButton();
  buyButton->object->SetActive(!IsSold());  // the sign that it is sold takes its place
  overlay->SetActive(IsSold());
}

void ShopOfferRow::Buy() {
  if (!IsSold()) shopMenu->Sell(CoBuy());
}

void ShopOfferRow::ShowEmptyPurse(const Ref<Text>& purse) { Jolt(purse->object, 0.3f, 0.4f); }

std::string ShopOfferRow::Price(const char* colorTag, const std::string& icon, int amount, bool canPay) {
  // The second alpha tag makes the text opaque again, so that whatever follows a pale price isn't
  // pale too.
  return "<color=" + TextUtility::GetColorByTag(colorTag) + ">" + (canPay ? "" : "<alpha=#55>") + icon +
         std::to_string(amount) + (canPay ? "" : "<alpha=#FF>") + "</color>";
}

void ShopOfferRow::Tilt(const Ref<SceneObject>& card) {
  card->SetLocalAngles({0, 0, float(Chance::Range(-3, 3))});
}
