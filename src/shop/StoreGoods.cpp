/*
 * Turns a paid product into entries in the player's records. The product picks a grant function,
 * which either gives everything and returns what the shop can show, or returns nothing before it
 * has changed anything. Heroes need more: an order is kept when the purchase starts and looked up
 * when the payment arrives, since the offer may have changed in between. Grants also mark the
 * matching offers as sold, so that the shelf agrees with the records.
 */
#include "shop/StoreGoods.h"

#include "gamedata/ListExtensions.h"
#include "platform/base/Log.h"
#include "playerdata/Gains.h"
#include "playerdata/OneSave.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/ShopOffers.h"
#include "services/AnalyticsManager.h"
#include "shop/ShopMenuController.h"

using Product = TavroIAPManager::PurchaseType;
using Type = ShopOffers::Type;

namespace {

using Granted = std::optional<ShopGoods>;  // none: it can't be given any more, and nothing has changed

// Marks the first current offer of this type. When the type isn't on offer now, as may happen with
// a late payment, nothing is marked.
void MarkSold(Type type) {
  const ShopOffers::Offer offer =
      ShopOffers::Current().Find([&](const auto& one) { return one->shopOfferType == type; });
  if (offer) offer->offerWasPurchased = true;
}

void ReportSale(const std::string& name) {
  if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportTimeUntilFirstPurchase(name);
}

// What lies on the shelf is given only when nothing else is left; it counts as sold then.
template <class Name>
List<Name> Take(int amount, const std::function<List<Name>()>& beside, const std::function<List<Name>()>& all,
                const std::function<void(Name)>& unlock) {
  List<Name> taken;
  while (taken.Count() < amount) {
    // Both lists are asked for anew in each round, because the last unlock may have shortened
    // them. For two names with one left beside the shelf, the first round takes that one and the
    // second draws from the whole list.
    List<Name> left = beside();
    if (left.IsEmpty()) left = all();
    if (left.IsEmpty()) break;
    taken.Add(ListExtensions::GetRandom(left));
    unlock(taken.Last());
  }
  return taken;
}

Granted GrantPack(int spells, int items) {
  // Both counts are checked before the first unlock. With three spells asked for and two left,
  // nothing is given, even if there are items enough.
  if (Player().GetPossibleCardsToUnlockFromCollection().Count() < spells ||
      Player().GetPossibleItemsToUnlockFromCollection().Count() < items)
    return {};
  const bool isUnseen = !ShopMenuController::unpacker;  // then banners tell of them
  ShopGoods goods;
  goods.spells = Take<SpellName>(
      spells, ShopOffers::SpellsForPacks, [] { return Player().GetPossibleCardsToUnlockFromCollection(); },
      [=](SpellName spell) { Player().unlocks->UnlockSpellCard(spell, isUnseen); });
  goods.items = Take<ItemName>(
      items, ShopOffers::ItemsForPacks, [] { return Player().GetPossibleItemsToUnlockFromCollection(); },
      [=](ItemName item) { Player().unlocks->UnlockItem(item, isUnseen); });
  return goods;
}

Granted GrantStarterPack() {
  const Held<StarterOfferData> pack = Records().shopOfferData->starterOffers.First();
  // This is the one step that can refuse, so it comes before the treasure and the sold marks.
  Granted goods = GrantPack(pack->cardAmount, pack->itemAmount);
  if (!goods) return {};
  Player().ChangeTreasure(pack->currencyAmount);
  goods->hasTreasure = true;
  Records().hasPurchasedStarterOffer = true;
  MarkSold(Type::StarterOffer);
  ReportSale("StarterOffer");
  return goods;
}

Granted GrantBoosterPack() {
  const Held<BoosterPackOfferData> pack = Records().shopOfferData->boosterPackOffers.First();
  const Granted goods = GrantPack(pack->cardAmount, pack->itemAmount);
  if (!goods) return {};
  Records().hasPurchasedBoosterOffer = true;
  MarkSold(Type::BoosterPackOffer);
  ReportSale("BoosterPackOffer");
  return goods;
}

ShopGoods GrantChestPack() {
  const int chests = Records().shopOfferData->chestPackOffers.First()->chestAmount;
  for (const CardType type : ChestManager::ChestTypes().Slice(0, chests))
    Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, type),
                                                                     ChestManager::ChestSource::Purchase,
                                                                     true, false, false, true, false));
  ReportSale("ChestOffer");
  return {.hasChests = true, .isAChestPack = true};
}

// More room than he has, also when an old payment for a smaller size comes late.
Granted GrantPouch(EconomyData::PouchLevel level) {
  using enum EconomyData::PouchLevel;
  // A reference into the player's state: the assignment below is the upgrade itself.
  EconomyData::PouchLevel& now = Player().unlocks->pouchState->Level;
  if (now == Level3_Expensive) return {};
  // A payment always moves him up. From Level1_F2P, one for Level2_Cheap gives Level2_Cheap; if
  // another for Level2_Cheap comes when he has that already, he gets Level3_Expensive.
  now = now < level ? level : Level3_Expensive;
  // After the first step the offer stays open, as there is still a second to sell.
  if (now == Level3_Expensive) MarkSold(Type::VevozoUpgradeOffer);
  ReportSale("Vevozo_upgrade_" + std::to_string(int(now)));
  TakeProgressStep();
  RecordEvents::OnGoldChanged.Raise();
  // Goods with nothing in them still count as given; an empty optional would mean a refusal.
  return ShopGoods();
}

Held<HeroData> HeroOnOffer() {
  const ShopOffers::Offer offer = ShopOffers::Current().Find(
      [](const auto& one) { return one->shopOfferType == Type::HeroOffer && !one->offerWasPurchased; });
  return offer ? offer->HeroData : Held<HeroData>();
}

// The one that was ordered last, unless the player has got him meanwhile. An older version kept no orders:
// then the one on offer, else one that he lacks.
Granted GrantOrderedHero() {
  const auto lacking = Player().GetPossibleHeroesToUnlock();
  const auto find = [&](HeroName name) {
    return lacking.Find([&](const Held<HeroData>& hero) { return hero->heroName == name; });
  };
  List<HeroName>& orders = Records().orderedHeroes;
  // Goes from the newest order to the oldest and passes over heroes he already has. Those orders
  // stay in the list.
  for (int i = orders.Count() - 1; i >= 0; --i)
    if (const Held<HeroData> hero = find(orders[i])) {
      // The order is used up here, so a later payment can't be served by it again.
      orders.RemoveAt(i);
      return GrantHero(hero);
    }
  // Orders that are left here are all for heroes he has, and then no other hero is guessed.
  if (!orders.IsEmpty() || lacking.IsEmpty()) return {};
  // Without a hero on offer both are null, and the first hero he lacks is given.
  const Held<HeroData> offered = HeroOnOffer(), hero = offered ? find(offered->heroName) : offered;
  return GrantHero(hero ? hero : lacking.First());
}

ShopGoods GrantGold(CurrencyPurchaseData::CurrencyPurchaseName name) {
  // The name's number is the index, so the list must keep the order of the enum.
  const Held<CurrencyPurchaseData> pack = Records().shopOfferData->currencyPurchaseData[int(name)];
  Player().unlocks->AddGoldToVevozo(pack->currencyAmount);
  ReportSale(NameOf(name));
  AskForCloudSave();
  return {.hasGold = true};
}

Granted Grant(Product product) {
  using enum CurrencyPurchaseData::CurrencyPurchaseName;
  using enum EconomyData::PouchLevel;
  switch (product) {
    case Product::smallpack:
      return GrantGold(currencyPurchase1);
    case Product::bigpack:
      return GrantGold(currencyPurchase2);
    case Product::massivepack:
      return GrantGold(currencyPurchase3);
    case Product::boosterpack:
      return GrantBoosterPack();
    case Product::starterpack:
      return GrantStarterPack();
    case Product::chestpack:
      return GrantChestPack();
    case Product::vevozoupgrade1:
      return GrantPouch(Level2_Cheap);
    // Both names lead to the largest size, whatever level he has now.
    case Product::vevozoupgrade2:
    case Product::vevozoupgrade3:
      return GrantPouch(Level3_Expensive);
    case Product::hero:
      return GrantOrderedHero();
  }
  return {};
}

}  // namespace

std::optional<ShopGoods> GrantStoreGoods(Product product) {
  Granted goods;
  {
    // Ends before the shop unpacks. UnlockPurchase holds another one around this call, to add the
    // payment to the same save.
    const OneSave together;
    goods = Grant(product);
  }
  if (!goods) Log("paid for, but there is nothing left to give: " + NameOf(product));
  // The shop only shows what is in the records by now; the goods are returned with or without it.
  if (const auto shop = ShopMenuController::unpacker; shop && goods)
    CallGuarded("unpacking", {}, [&] { shop->Unpack(*goods); });
  return goods;
}

void KeepOrder(Product product) {
  // Only a hero needs an order. If none is on offer unsold, none is kept.
  const Held<HeroData> hero = product == Product::hero ? HeroOnOffer() : nullptr;
  if (!hero) return;
  Records().orderedHeroes.Add(hero->heroName);
  Player().Save();
}

void ForgetOrder(Product product) {
  if (product != Product::hero || Records().orderedHeroes.IsEmpty()) return;
  // KeepOrder adds at the end, so the order taken back is the newest.
  Records().orderedHeroes.TakeLast();
  Player().Save();
}

void OrderAgain(HeroName hero) {
  const auto lacking = Player().GetPossibleHeroesToUnlock();
  const auto isHe = [=](const Held<HeroData>& one) { return one->heroName == hero; };
  // Being last in the list, this order is the first that GrantOrderedHero tries. It doesn't save
  // by itself: UnlockPurchase calls it within its OneSave. If he lacks no hero, there is nothing
  // to order.
  if (!lacking.IsEmpty()) Records().orderedHeroes.Add(lacking.Any(isHe) ? hero : lacking.First()->heroName);
}

ShopGoods GrantHero(Held<HeroData> hero) {
  const OneSave together;
  Player().unlocks->UnlockHero(hero->heroName);
  Player().unlocks->UnlockItem(hero->heroItemName, true);
  Player().unlocks->UnlockSpellCard(hero->heroCardName, true);
  // Looks at each offer and compares the hero too, so a late payment for one hero leaves another's
  // offer open.
  for (const ShopOffers::Offer& offer : ShopOffers::Current())
    if (offer->shopOfferType == Type::HeroOffer && offer->HeroData->heroName == hero->heroName)
      offer->offerWasPurchased = true;
  if (AnalyticsManager::Instance) {
    AnalyticsManager::Instance->ReportHeroPurchased();
    ReportSale("Hero");
  }
  return {.hero = hero};
}
