#include "shop/StoreGoods.h"

#include "app/MainController.h"
#include "board/ListExtensions.h"
#include "live/AnalyticsManager.h"
#include "platform/base/Log.h"
#include "playerdata/Gains.h"
#include "playerdata/OneSave.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "shop/ShopMenuController.h"
#include "shop/ShopOffers.h"

using Product = TavroIAPManager::PurchaseType;
using Type = ShopOffers::Type;

namespace {

GeneralSaveData& Saved() { return *Player().generalSaveData; }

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
    List<Name> left = beside();
    if (left.IsEmpty()) left = all();
    if (left.IsEmpty()) break;
    taken.Add(ListExtensions::GetRandom(left));
    unlock(taken.Last());
  }
  return taken;
}

ShopGoods GrantPack(int spells, int items) {
  const bool isUnseen = !ShopMenuController::OnGoodsCame.HasListeners();  // then banners tell of them
  ShopGoods goods;
  goods.spells = Take<SpellName>(
      spells, ShopOffers::SpellsForPacks, [] { return Player().GetPossibleCardsToUnlockFromCollection(); },
      [=](SpellName spell) { Player().unlocks->UnlockSpellCard(spell, isUnseen); });
  goods.items = Take<ItemName>(
      items, ShopOffers::ItemsForPacks, [] { return Player().GetPossibleItemsToUnlockFromCollection(); },
      [=](ItemName item) { Player().unlocks->UnlockItem(item, isUnseen); });
  return goods;
}

ShopGoods GrantStarterPack() {
  const Held<StarterOfferData> pack = Saved().shopOfferData->starterOffers.First();
  ShopGoods goods = GrantPack(pack->cardAmount, pack->itemAmount);
  Saved().treasure += pack->currencyAmount;
  goods.hasTreasure = true;
  Saved().hasPurchasedStarterOffer = true;
  MarkSold(Type::StarterOffer);
  ReportSale("StarterOffer");
  return goods;
}

ShopGoods GrantBoosterPack() {
  const Held<BoosterPackOfferData> pack = Saved().shopOfferData->boosterPackOffers.First();
  const ShopGoods goods = GrantPack(pack->cardAmount, pack->itemAmount);
  Saved().hasPurchasedBoosterOffer = true;
  MarkSold(Type::BoosterPackOffer);
  ReportSale("BoosterPackOffer");
  return goods;
}

ShopGoods GrantChestPack() {
  const int chests = Saved().shopOfferData->chestPackOffers.First()->chestAmount;
  for (const CardType type : ChestManager::ChestTypes().Slice(0, chests))
    Saved().pendingChestUnlockData.Add(New<PendingChestUnlockData>(New<CardData>(CardClass::chest, 0, type),
                                                                   ChestManager::ChestSource::Purchase, true,
                                                                   false, false, true, false));
  ReportSale("ChestOffer");
  return {.hasChests = true, .isAChestPack = true};
}

// A new pouch keeps its gold and nothing else. Its level never falls: not by an old payment that comes late.
ShopGoods GrantPouch(EconomyData::PouchLevel level) {
  Held<EconomyData::PouchState>& pouch = Player().unlocks->pouchState;
  if (pouch->Level < level) pouch = New<EconomyData::PouchState>(level, pouch->currentFill);
  if (pouch->Level == EconomyData::PouchLevel::Level3_Expensive) MarkSold(Type::VevozoUpgradeOffer);
  ReportSale("Vevozo_upgrade_" + std::to_string(int(level)));
  TakeProgressStep();
  MainController::OnUpdateVevozo.Raise();
  return {};
}

// The one on offer, else one that the player lacks.
ShopGoods GrantAnyHero() {
  const auto lacking = Player().GetPossibleHeroesToUnlock();
  const ShopOffers::Offer offer = ShopOffers::Current().Find(
      [](const auto& one) { return one->shopOfferType == Type::HeroOffer && !one->offerWasPurchased; });
  Held<HeroData> hero = offer ? offer->HeroData : Held<HeroData>();
  if (!hero || Player().unlocks->unlockedHeroes.Contains(hero->heroName)) hero = lacking.First();
  return GrantHero(hero);
}

ShopGoods GrantGold(CurrencyPurchaseData::CurrencyPurchaseName name) {
  const Held<CurrencyPurchaseData> pack = Saved().shopOfferData->currencyPurchaseData[int(name)];
  Player().unlocks->AddGoldToVevozo(pack->currencyAmount);
  ReportSale(NameOf(name));
  AskForCloudSave();
  return {.hasGold = true};
}

ShopGoods Grant(Product product) {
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
    case Product::vevozoupgrade2:
    case Product::vevozoupgrade3:
      return GrantPouch(Level3_Expensive);
    case Product::hero:
      return GrantAnyHero();
  }
  return {};
}

}  // namespace

bool GrantStoreGoods(Product product) {
  if (product == Product::hero && Player().GetPossibleHeroesToUnlock().IsEmpty()) {
    LogError("a hero was paid for, and the player has them all");
    return false;
  }
  ShopGoods goods;
  {
    const OneSave together;
    goods = Grant(product);
  }
  ShopMenuController::OnGoodsCame.Raise(goods);
  return true;
}

ShopGoods GrantHero(Held<HeroData> hero) {
  const OneSave together;
  Player().unlocks->UnlockHero(hero->heroName);
  Player().unlocks->UnlockItem(hero->heroItemName, true);
  Player().unlocks->UnlockSpellCard(hero->heroCardName, true);
  for (const ShopOffers::Offer& offer : ShopOffers::Current())
    if (offer->shopOfferType == Type::HeroOffer && offer->HeroData->heroName == hero->heroName)
      offer->offerWasPurchased = true;
  if (AnalyticsManager::Instance) {
    AnalyticsManager::Instance->ReportHeroPurchased();
    ReportSale("Hero");
  }
  return {.hero = hero};
}
