/*
 * Declares samples of the shop menu for a newcomer, a player halfway and an owner of everything,
 * and one of the boost menu over the table. The shop callbacks first overwrite the player's
 * unlocks, and for all but the newcomer his money, and only then create the menu, so it opens on
 * that state. What must happen to the open menu, scrolling or selling out, runs in coroutines that
 * wait five seconds first.
 */
#include "debug/Sample.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/ShopOffers.h"
#include "shop/ShopMenuController.h"
#include "table/screens/BoostVevozoMenuController.h"

namespace {

// Each count runs down in its own loop: 42 spells means the first 42 in the order of the game
// data, and the rest are passed over. A count beyond a list's length, such as 100 for a shorter
// one, unlocks all of it.
void Own(int spells, int items, int heroes) {
  Unlocks& unlocks = *Player().unlocks;
  GameDataManager& data = *GameDataManager::Instance;
  // Emptied first, so that the counts give the whole collection and don't add to what was unlocked
  // before.
  unlocks.unlockedSpellCards.Clear();
  unlocks.unlockedItems.Clear();
  unlocks.unlockedHeroes.Clear();
  for (const Held<CardAbility>& spell : data.GetAllNonClassCardAbilities(true))
    if (spells-- > 0) unlocks.UnlockSpellCard(spell->cardName, false);
  for (const Held<InventoryItemData>& item : data.GetAllNonClassItems())
    if (items-- > 0) unlocks.UnlockItem(item->inventoryItemName, false);
  for (const Held<HeroData>& hero : data.GetAllHeroes())
    if (heroes-- > 0) unlocks.UnlockHero(hero->heroName);
}

// The menu is taken by value: the coroutine goes on long after its caller has returned, when a
// reference to the caller's variable would dangle.
Co CoScroll(Ref<ShopMenuController> shop, float part) {
  co_await Seconds(5);
  shop->scrollUI->SetPosition(part);
}

// `part`: how far the list is scrolled, after five seconds.
void Open(float part = 0) {
  Records().shopRefreshDateString.clear();
  const Ref<ShopMenuController> shop = Create<ShopMenuController>("ShopMenu");
  shop->Display();
  // With 0 no coroutine is started, and the list stays where the menu opens it.
  if (part > 0) Start(shop, CoScroll(shop, part));
}

void Rich() {
  Player().unlocks->pouchState->currentFill = 1200;
  Records().treasure = 21;
}

void OpenForNewcomer(float part) {
  Own(0, 0, 1);
  Open(part);
}
void OpenInTheMiddle(float part) {
  Own(42, 25, 4);
  Rich();
  Open(part);
}
void OpenForOwnerOfAll(float part) {
  Own(100, 100, 100);
  Rich();
  Player().unlocks->pouchState->Level = EconomyData::PouchLevel::Level3_Expensive;
  Open(part);
}

const Sample newcomer("ShopMenu", "MainScene", [] { OpenForNewcomer(0); });
const Sample newcomerBelow("ShopMenu.below", "MainScene", [] { OpenForNewcomer(0.5f); });
const Sample newcomerEnd("ShopMenu.end", "MainScene", [] { OpenForNewcomer(1); });
const Sample middle("ShopMenu.half", "MainScene", [] { OpenInTheMiddle(0); });
const Sample middleBelow("ShopMenu.halfbelow", "MainScene", [] { OpenInTheMiddle(0.5f); });
const Sample middleEnd("ShopMenu.halfend", "MainScene", [] { OpenInTheMiddle(1); });
// All of it is sold; `RestoreShop` would leave most of it out.
Co CoSellAll(Ref<ShopMenuController> shop) {
  co_await Seconds(5);
  for (const ShopOffers::Offer& offer : ShopOffers::Current()) offer->offerWasPurchased = true;
  shop->RedundandOfferCheck();
}
const Sample sold("ShopMenu.sold", "MainScene", [] {
  // Opened at 0, so no scrolling runs beside the sale. The function returns nothing, hence the
  // search for the menu in the scene.
  OpenInTheMiddle(0);
  const Ref<ShopMenuController> shop = FindComponent<ShopMenuController>();
  Start(shop, CoSellAll(shop));
});
const Sample boost("BoostVevozoMenu", RunStart{},
                   [] { Create<BoostVevozoMenuController>("BoostVevozoMenu")->Display(); });
const Sample all("ShopMenu.all", "MainScene", [] { OpenForOwnerOfAll(0); });

}  // namespace
