#pragma once
#include "shop/ShopGoods.h"
#include "shop/TavroIAPManager.h"

// What the player has paid money for, into his records: all of it at once, and without saving, so that one
// save holds the payment and the goods. `TavroIAPManager` calls it when the store says that a product was
// bought, whether or not the shop is open; the shop then shows what has come. False, and nothing has changed,
// when there is nothing left that it could give.
bool GrantStoreGoods(TavroIAPManager::PurchaseType purchaseType);

// The hero with his own spell and item, whatever he was paid with. His offer counts as sold.
ShopGoods GrantHero(Held<HeroData> hero);
