#include "shop/StoreGoods.h"

// Nothing is on sale yet.
void GrantStoreGoods(TavroIAPManager::PurchaseType) {}
