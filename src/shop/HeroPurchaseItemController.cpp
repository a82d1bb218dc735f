/*
 * Sells a hero for gold, for treasure or through the store. Setup works out both prices, which
 * SetupButton shows and CoBuy charges; the second button goes to the store instead. CoBuy settles
 * which currency is used, and Take checks the purse once more, pays, grants the hero and has the
 * shop unpack him.
 */
#include "shop/HeroPurchaseItemController.h"

#include "table/screens/CurrencySelectionMenuController.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "shop/ShopPricing.h"
#include "shop/StoreGoods.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"

DESCRIBE(HeroPurchaseItemController)

void HeroPurchaseItemController::Setup() {
  const HeroData& hero = *offer->HeroData;
  const auto name = [](const auto& of) { return Localization::Get(NameOf(of) + ".name"); };
  headlineText->SetText(Localization::Get("shopmenu.heroheadline"));
  heroNameText->SetText(name(hero.heroName));
  cardNameText->SetText(name(hero.heroCardName));
  itemNameText->SetText(name(hero.heroItemName));
  heroImage->SetSprite(CardUI::LoadSpriteWithName(NameOf(hero.heroName), "Card/"));
  // Both costs are filled in here, from the number of heroes purchased so far. They are needed by
  // the lines below and by the button's text.
  ShopPricing::GetHeroPrices(Player().unlocks->GetAllPurchasedHeroes().Count(), heroGoldCost,
                             heroTreasureCost);
  ShopOfferRow::Setup();
  const bool isFree = heroGoldCost == 0;
  buyCashButton->object->SetActive(!IsSold() && !isFree);
  // Without the store button beside it, the remaining one moves to the middle.
  if (isFree) buyButton->object->SetLocalX(0);
  // Setup may run again on the same row. Without leaving first, a press would start the sale once
  // for each time it ran.
  buyCashButton->onClick.Leave(this);
  buyCashButton->onClick.Join(this, [this] { shopMenu->Sell(CoBuyInStore(Product::hero)); });
}

void HeroPurchaseItemController::SetupButton() {
  using Icon = TextUtility::TextIcon;
  const std::string buy = Localization::Get("button.buy");
  const std::string gold = Price("#ColorGold", TextUtility::GetIconForText(Icon::currency), heroGoldCost,
                                 Gold() >= heroGoldCost);
  // At a gold cost of zero only the gold price is shown; otherwise both stand under the word for
  // buying. Each price is told whether the player can afford it.
  buyButtonText->SetText(
      heroGoldCost == 0
          ? buy + " " + gold
          : buy + "<br>" + gold + " " + Localization::Get("button.or") + " " +
                Price("#ColorSpell", TextUtility::GetIconForText(Icon::treasure), heroTreasureCost,
                      Treasure() >= heroTreasureCost));
  buyCashButtonText->SetText(buy + " " + PriceOf(Product::hero));
}

Co HeroPurchaseItemController::CoBuy() {
  using enum CurrencySelectionData::CurrencySelectionType;
  // Copied before the wait, so that what is charged is what the chooser showed, even if the row is
  // set up anew meanwhile.
  const int gold = heroGoldCost, price = heroTreasureCost;
  const bool hasTreasure = Treasure() >= price, hasGold = Gold() >= gold;
  // The player is asked only if he can afford both. At 500 gold or 20 treasure, one with 600 gold
  // and 5 treasure pays in gold unasked.
  if (hasTreasure && hasGold && gold != 0) {
    const auto chooser = CurrencySelectionMenuController::Ask({{currency, gold}, {treasure, price}});
    co_await Until([chooser] { return chooser->IsAnswered(); });
    // A chooser answered with neither currency takes nothing.
    if (chooser->selectedType == treasure) Take(0, price);
    if (chooser->selectedType == currency) Take(gold, 0);
  } else if (hasTreasure) {
    Take(0, price);
  } else if (hasGold) {
    Take(gold, 0);
  } else {
    // Neither purse is enough, so both are pointed out.
    ShowEmptyPurse(shopMenu->goldText);
    ShowEmptyPurse(shopMenu->currencyText);
  }
}

void HeroPurchaseItemController::Take(int gold, int treasure) {
  // Time may have passed in the chooser, so the sale and both purses are checked here again. One
  // amount is zero in CoBuy's calls, and its check then passes unless the purse is negative.
  if (IsSold() || Gold() < gold || Treasure() < treasure) return;
  ShopGoods goods;
  {
    const OneSave together;
    if (gold > 0) Player().unlocks->RemoveGoldFromVevozo(gold);
    Player().ChangeTreasure(-treasure);
    // Granted in the same scope as the payment; the goods are kept outside it for the unpacking
    // that follows.
    goods = GrantHero(offer->HeroData);
  }
  shopMenu->Unpack(goods);
}
