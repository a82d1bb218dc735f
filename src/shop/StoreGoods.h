#pragma once
#include <optional>

#include "shop/ShopGoods.h"
#include "shop/TavroIAPManager.h"

// What the player has paid money for, into his records: all of it in one save, to which the caller adds the
// payment (OneSave.h). `TavroIAPManager` calls it when the store says that a product was bought, whether or
// not the shop is open; the shop then shows what has come. Nothing when it can't give all of it any more, and
// then nothing has changed.
std::optional<ShopGoods> GrantStoreGoods(TavroIAPManager::PurchaseType purchaseType);

// A hero may be paid for days later, when another one is on offer: the order says whom it was for.
void KeepOrder(TavroIAPManager::PurchaseType purchaseType);
void ForgetOrder(TavroIAPManager::PurchaseType purchaseType);  // nothing will be paid for it
void OrderAgain(HeroData::HeroName hero);  // paid for in another game; who has him here gets another one

// The hero with his own spell and item, whatever he was paid with. His offer counts as sold.
ShopGoods GrantHero(Held<HeroData> hero);
