#include <gtest/gtest.h>

#include "app/Reveal.h"
#include "app/WaitOverlay.h"
#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Layout.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/ShopOffers.h"
#include "reveals/NotificationManager.h"
#include "shop/CollectionOfferRow.h"
#include "shop/HeroPurchaseItemController.h"
#include "shop/ShopMenuController.h"
#include "shop/StoreGoods.h"
#include "shop/VevozoPurchaseItemController.h"
#include "support/PatientStore.h"
#include "support/RunFixture.h"
#include "support/StoreAndAds.h"
#include "support/Wanted.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/AdOrCoins.h"
#include "table/screens/BoostVevozoMenuController.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/RunMenu.h"
#include "table/screens/UIController.h"
#include "tutorial/Tours.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum ShopItemData::ShopOfferType;
using Type = ShopOffers::Type;
using Offer = ShopOffers::Offer;
using Product = TavroIAPManager::PurchaseType;

// What can be paid with, and what can be bought.
struct Wealth {
  int gold = 0, treasure = 0, spells = 0, items = 0, heroes = 0, variants = 0, chests = 0, pouch = 0;
  friend bool operator==(const Wealth&, const Wealth&) = default;
  Wealth Since(const Wealth& a) const {
    return {gold - a.gold,     treasure - a.treasure, spells - a.spells, items - a.items,
            heroes - a.heroes, variants - a.variants, chests - a.chests, pouch - a.pouch};
  }
  friend std::ostream& operator<<(std::ostream& out, const Wealth& w) {
    return out << w.gold << " gold, " << w.treasure << " treasure, " << w.spells << " spells, " << w.items
               << " items, " << w.heroes << " heroes, " << w.variants << " variants, " << w.chests
               << " chests, pouch " << w.pouch;
  }
};

struct ShopTest : testing::Test, StoreAndAds<PatientStore>, RunFixture {
  const DateTime now = DateTime::Of(2026, 3, 5, 12);
  Ref<ShopMenuController> shop;

  ShopTest() {
    DateTime::SetTestTime(now);
    RunMenu::isTestThePlayer = true;
    Records().hasGivenPrivacyConsent = true;
    Player().Save();
    KillAndStartAgain();
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  static Unlocks& Owned() { return *Player().unlocks; }

  static Wealth Count() {
    return {Owned().pouchState->currentFill,
            Records().treasure,
            Owned().unlockedSpellCards.Count(),
            Owned().unlockedItems.Count(),
            Owned().unlockedHeroes.Count(),
            Owned().unlockedSpellCardVariantData.Sum(
                [](const auto& one) { return one->unlockedVariants.Count() - 1; }),
            Records().pendingChestUnlockData.Count(),
            int(Owned().pouchState->Level)};
  }

  void Own(int spells, int items, int heroes, int gold, int treasure) {
    const OneSave together;
    const GameDataManager& data = *GameDataManager::Instance;
    Owned().unlockedSpellCards.Clear();
    Owned().unlockedItems.Clear();
    Owned().unlockedSpellCardVariantData.Clear();
    for (const auto& spell : data.GetAllNonClassCardAbilities(true))
      if (spells-- > 0) Owned().UnlockSpellCard(spell->cardName, false);
    for (const auto& item : data.GetAllNonClassItems())
      if (items-- > 0) Owned().UnlockItem(item->inventoryItemName, false);
    Owned().unlockedHeroes = {HeroName::Froggo};
    for (const auto& hero : Player().GetPossibleHeroesToUnlock())
      if (heroes-- > 1) Owned().unlockedHeroes.Add(hero->heroName);
    Owned().pouchState = New<EconomyData::PouchState>(EconomyData::PouchLevel::Level1_F2P, gold);
    Records().treasure = treasure;
    Records().pendingChestUnlockData.Clear();
    Records().hasPurchasedStarterOffer = Records().hasPurchasedBoosterOffer = false;
    Records().hasMadeFirstPurchase = false;
  }

  void OpenShop() {
    shop = Create<ShopMenuController>("ShopMenu");
    shop->Display();
  }
  Ref<ShopOfferRow> Row(Type type) const {
    if (!shop) return {};
    return shop->object->GetAllBelow<ShopOfferRow>().Find(
        [&](const Ref<ShopOfferRow>& row) { return row->offer && row->offer->shopOfferType == type; });
  }
  // Pays in the first or the second way; -1: he thinks better of it.
  static void Answer(int choice) {
    const auto chooser = FindComponent<CurrencySelectionMenuController>();
    choice < 0 ? chooser->Close() : chooser->SelectCurrency(choice);
  }
  // A shelf with this alone.
  Offer Offered(Type type) {
    Offer offer;
    for (int lists = 0; lists < 50 && !offer; ++lists) {
      ShopOffers::Replace(true, now);
      offer = ShopOffers::Current().Find([&](const auto& one) { return one->shopOfferType == type; });
    }
    if (!offer) throw Gone(NameOf(type) + " is never offered");
    ShopOffers::Current() = {offer};
    return offer;
  }
};

// ---------------------------------------------------------------- the list

List<Type> Types() {
  return ShopOffers::Current().Select([](const Offer& offer) { return offer->shopOfferType; });
}

TEST_F(ShopTest, WhatIsOnTheShelf) {
  struct Case {
    int spells, items, heroes;
    List<Type> always;
  };
  const Case cases[] = {
      {0,
       0,
       1,
       {CardOfferVertical, ItemOfferVertical, HeroOffer, VevozoUpgradeOffer, ChestPackOffer, StarterOffer,
        BoosterPackOffer}},
      {100, 0, 1, {ItemOfferHorizontal, HeroOffer, VevozoUpgradeOffer, ChestPackOffer, SpellVariantOffer}},
      {0, 100, 1, {CardOfferHorizontal, HeroOffer, VevozoUpgradeOffer, ChestPackOffer}},
      {100, 100, 100, {VevozoUpgradeOffer, ChestPackOffer, SpellVariantOffer}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(&one - cases);
    Own(one.spells, one.items, one.heroes, 0, 0);
    ShopOffers::Replace(false, now);
    EXPECT_EQ(Types(), one.always);
    ShopOffers::Replace(true, now);
    EXPECT_EQ(Types().Last(), ChestOffer);
    EXPECT_EQ(Types().Slice(0, one.always.Count()), one.always);
  }
  // A pack is there only while it can be filled without what lies beside it.
  Own(0, 0, 1, 0, 0);
  const auto spells = Player().GetPossibleCardsToUnlockFromCollection();
  for (int left = spells.Count(); left > 1; --left) {
    Owned().unlockedSpellCards.Add(spells[left - 1]);
    ShopOffers::Replace(false, now);
    EXPECT_EQ(Types().Contains(BoosterPackOffer), left - 1 > 5) << left;
    EXPECT_EQ(Types().Contains(StarterOffer), left - 1 > 3) << left;
  }
  // Those that can't be filled any more go together, wherever they lie.
  const auto nearlyAll = Owned().unlockedSpellCards;
  Own(0, 0, 1, 0, 0);
  ShopOffers::Replace(false, now);
  ShopOffers::Current().Insert(0, ShopOffers::Current().TakeLast());
  const List<Type> others = Types().Slice(1, Types().Count() - 2);
  Owned().unlockedSpellCards = nearlyAll;
  EXPECT_TRUE(ShopOffers::RemoveUnfillablePacks());
  EXPECT_EQ(Types(), others);
  // Each is sold once. Now and then a spell is cheaper.
  Own(0, 0, 1, 0, 0);
  for (const Product pack : {Product::starterpack, Product::boosterpack}) GrantStoreGoods(pack);
  int lowered = 0;
  for (int lists = 0; lists < 50; ++lists) {
    ShopOffers::Replace(false, now);
    EXPECT_FALSE(Types().Contains(StarterOffer) || Types().Contains(BoosterPackOffer));
    lowered += ShopOffers::Current().First()->discountPercentage > 0;
  }
  EXPECT_TRUE(lowered > 0 && lowered < 25) << lowered;
}

TEST_F(ShopTest, APeriodLastsTwelveHours) {
  for (const auto& [saved, isNew] :
       {std::pair("", true), std::pair("gibberish", true), std::pair("2026-03-05T00:00:00Z", true),
        std::pair("2026-03-05T00:00:01.0000000+00:00", false),
        std::pair("2026-03-05T02:00:00.0000000+02:00", true)}) {
    Records().shopRefreshDateString = saved;
    EXPECT_EQ(ShopOffers::IsNewPeriod(now), isNew) << saved;
  }
  Records().shopRefreshDateString = "2027-01-01T00:00:00Z";  // by a wrong clock
  OpenShop();
  Wait(8);
  EXPECT_TRUE(shop->refreshText->GetText().find(" 11:59:") != std::string::npos)
      << shop->refreshText->GetText();
  EXPECT_LT(ShopOffers::NextPeriod(), now.AddSeconds(12 * 3600 + 10));
  DateTime::SetTestTime(now, 2);
  ShopOffers::Replace(true, now.ToLocal());
  EXPECT_EQ(Records().shopRefreshDateString, "2026-03-05T14:00:00.0000000+02:00");
  EXPECT_EQ(ShopOffers::NextPeriod(), now.AddSeconds(12 * 3600));
}

// The countdown runs out before the player's eyes; the next visit begins the new period.
TEST_F(ShopTest, TheCountdown) {
  Own(10, 10, 2, 0, 0);
  ShopOffers::Replace(true, now);
  Records().shopRefreshDateString = now.AddSeconds(20 - 12 * 3600).UtcText();
  Records().manualShopRefreshesLeft = 0;
  Screen::Resize({1080, 2520});
  OpenShop();
  Wait(9);
  const Vector3 room = shop->artBack->LocalScale();
  Screen::Resize({1080, 1920});
  Screen::Resize({1080, 2520});
  EXPECT_EQ(shop->artBack->LocalScale(), room);  // as large as on a phone that is unfolded before it
  Screen::Resize({1080, 1920});
  EXPECT_TRUE(Row(ChestOffer));
  EXPECT_TRUE(shop->refreshText->GetText().ends_with(" 00:00:11") ||
              shop->refreshText->GetText().ends_with(" 00:00:10") ||
              shop->refreshText->GetText().ends_with(" 00:00:12"))
      << shop->refreshText->GetText();
  Loop::Pause();
  DateTime::SetTestTime(now.AddSeconds(60));  // the phone sleeps meanwhile
  Loop::Resume();
  Wait(5);
  EXPECT_FALSE(Row(ChestOffer));
  EXPECT_TRUE(Row(ChestPackOffer));
  EXPECT_EQ(Records().manualShopRefreshesLeft, 0);
  shop->Close();
  shop->Close();
  Wait(5);
  EXPECT_FALSE(shop);
  OpenShop();
  Wait(8);
  EXPECT_TRUE(Row(ChestOffer));
  EXPECT_EQ(Records().manualShopRefreshesLeft, 3);
  for (const auto& [end, left] :
       {std::pair(AdsService::Notice::Closed, 3), std::pair(AdsService::Notice::Rewarded, 2)}) {
    ads->nextEnd = end;
    shop->scrollUI->SetPosition(1);
    shop->UseShopRefresh();
    Wait(4);
    EXPECT_EQ(Records().manualShopRefreshesLeft, left);
    EXPECT_EQ(shop->scrollUI->Position(), left == 3);  // what is new is seen from its beginning
    EXPECT_EQ(bool(Row(ChestOffer)), left == 3);       // another list, without free offers
  }
}

// A finger that is on its way as the list changes buys nothing that it didn't mean; a moment later it does.
TEST_F(ShopTest, WhatHasJustComeUnderTheFingerIsNotSold) {
  store->nextEnd = StoreService::State::Cancelled;
  const auto buys = [&] {
    Row(ChestPackOffer)->Buy();
    return shop->IsSelling();
  };
  for (const bool isAsleep : {false, true}) {
    SCOPED_TRACE(isAsleep);
    DateTime::SetTestTime(now);
    ShopOffers::Replace(true, now);
    Records().shopRefreshDateString = now.AddSeconds(20 - 12 * 3600).UtcText();
    OpenShop();
    Wait(9);
    if (isAsleep) {
      Loop::Pause();
      DateTime::SetTestTime(now.AddSeconds(60));
      Loop::Resume();
    }
    for (int frames = 0; frames < 1200 && Row(ChestOffer); ++frames) Loop::Tick(1 / 60.0f);
    EXPECT_FALSE(Row(ChestOffer)) << "the list has ended";
    EXPECT_FALSE(buys());
    Wait(1);
    EXPECT_TRUE(buys());
    Wait(5);
    ShopMenuController::OnSpellVariantUnlocked.Raise();  // a row may go, and the others move up
    EXPECT_FALSE(buys());
    Wait(1);
    shop->Close();
    Wait(5);
  }
}

// ---------------------------------------------------------------- buying

// Whatever the player does and whenever the app ends: what is paid is there, and what is there is paid.
// SEEDS=1000 FROM=1000 ./test PriceAndGoods tries a thousand other ones.
TEST_F(ShopTest, PriceAndGoodsAgree) {
  const Type types[] = {CardOfferVertical, ItemOfferVertical, HeroOffer,        VevozoUpgradeOffer,
                        ChestPackOffer,    StarterOffer,      BoosterPackOffer, ChestOffer,
                        FreeCurrencyOffer, SpellVariantOffer};
  const int first = Wanted("FROM", 1);
  const int seeds = Wanted("SEEDS", 60);
  int sold = 0, kills = seeds;
  for (int seed = first; seed < first + seeds; ++seed) {
    const Type type = types[seed % std::size(types)];
    SCOPED_TRACE(std::to_string(seed) + ": " + NameOf(type));
    Chance::SetSeed(uint64_t(seed));
    Own(type == SpellVariantOffer ? 42 : 10, 20, 4, Chance::Range(0, 3) * 1000, Chance::Range(0, 3) * 10);
    KillAndStartAgain();  // what everybody owns is there again
    Offered(type);
    if (Chance::Range(0, 4) == 0)  // the countdown ends while he buys
      Records().shopRefreshDateString = now.AddSeconds(Chance::Range(5, 20) - 12 * 3600).UtcText();
    DateTime::SetTestTime(now);
    Player().Save();
    using enum StoreService::State;
    const StoreService::State ends[] = {Purchased, Purchased, Purchased, Cancelled, Failed, Deferred};
    store->nextEnd = ends[Chance::Range(0, 6)];
    store->seconds = Chance::Range(0.0f, 4.0f);
    store->paid = 0;
    store->isDeaf = Chance::Range(0, 3) == 0;
    const AdsService::Notice notices[] = {AdsService::Notice::Rewarded, AdsService::Notice::Rewarded,
                                          AdsService::Notice::Closed, AdsService::Notice::DisplayFailed};
    ads->nextEnd = notices[Chance::Range(0, 4)];
    ads->seconds = Chance::Range(0.0f, 4.0f);

    const Wealth before = Count();
    int price = 0;
    OpenShop();
    for (int taps = 0; taps < 25 && Count() == before && store->paid == 0; ++taps) {
      Wait(Chance::Range(0.0f, 1.5f));
      if (FindComponent<Reveal>()) break;  // he has got it: taps would open the chest
      const Ref<ShopOfferRow> row = Row(type);
      List<Ref<Button>> buttons;
      if (row) buttons = {row->buyButton, row->buyButton};
      if (const auto collected = dynamic_cast<CollectionOfferRow*>(row.Get())) {
        price = collected->Cost();
        EXPECT_EQ(collected->buyButtonText->GetText().find("<alpha=#55>") == std::string::npos,
                  Count().gold >= price);  // pale when he can't pay it
        EXPECT_EQ(collected->descText->GetText().find('#'), std::string::npos) << "a number is missing";
      }
      if (const auto hero = dynamic_cast<HeroPurchaseItemController*>(row.Get())) {
        buttons.Add(hero->buyCashButton);
        price = hero->heroGoldCost;
      }
      if (const auto chooser = FindComponent<CurrencySelectionMenuController>())
        buttons = {chooser->selectionButtons[0], chooser->selectionButtons[1], chooser->closeButton};
      if (!buttons.IsEmpty()) {
        const Ref<Button> button = buttons[Chance::Range(0, buttons.Count())];
        for (int again = Chance::Range(1, 4); again > 0 && button && button->object->IsActive(); --again)
          Press(button->object);
      }
      if (Chance::Range(0, 12) == 0) Input::PressBack();
      if (Chance::Range(0, 15) == 0) {
        ++kills;
        KillAndStartAgain();
      }
      if (!shop) OpenShop();
    }
    Wait(Chance::Range(0.0f, 2.0f));
    KillAndStartAgain();
    Wait(3);  // the store tells what it still has to tell
    Files::WaitForDisk();
    Wait(1);  // and hears that it is saved

    const Wealth change = Count().Since(before);
    List<Wealth> fair{{}};
    switch (type) {
      case CardOfferVertical:
        fair.Add({.gold = -price, .spells = 1});
        break;
      case ItemOfferVertical:
        fair.Add({.gold = -price, .items = 1});
        break;
      case HeroOffer:
        fair.AddAll({{.gold = -price, .spells = 1, .items = 1, .heroes = 1},
                     {.treasure = -10, .spells = 1, .items = 1, .heroes = 1}});
        break;
      case ChestOffer:
        fair.AddAll({{.chests = 1}, {.gold = -800, .chests = 1}});
        break;
      case FreeCurrencyOffer:
        fair.AddAll({{.treasure = 1}, {.gold = -800, .treasure = 1}});
        break;
      case SpellVariantOffer:
        fair.Add({.treasure = -2, .variants = 1});
        break;
      default:
        break;
    }
    const std::pair<Type, Wealth> forMoney[] = {{HeroOffer, {.spells = 1, .items = 1, .heroes = 1}},
                                                {VevozoUpgradeOffer, {.pouch = 1}},
                                                {ChestPackOffer, {.chests = 7}},
                                                {StarterOffer, {.treasure = 15, .spells = 3, .items = 3}},
                                                {BoosterPackOffer, {.spells = 5, .items = 5}}};
    EXPECT_LE(store->paid, 1);
    EXPECT_TRUE(store->unfinished.IsEmpty());
    if (store->paid > 0) fair.Clear();
    for (const auto& [sold, goods] : forMoney)
      if (sold == type && store->paid > 0) fair.Add(goods);
    EXPECT_TRUE(fair.Contains(change)) << change << "; the price is " << price;
    if (!(change == Wealth())) ++sold;
    EXPECT_EQ(Records().hasMadeFirstPurchase, store->paid > 0);
    EXPECT_FALSE(WaitOverlay::IsUp());
  }
  std::cout << sold << " sales, " << kills << " ends of the app\n";
  EXPECT_GT(sold, seeds / 2);
}

// Without a network at the start, the prices come when the shop opens with one, or with the first tap that
// has one; and with them what was paid before. That is unpacked when the curtain has opened.
TEST_F(ShopTest, TheStoreIsAskedAgain) {
  for (const bool isTapNeeded : {false, true}) {
    store->isFarAway = true;
    store->unfinished = {{"starterpack", StoreService::State::Purchased, "", isTapNeeded ? "2" : "1"}};
    KillAndStartAgain();
    Own(10, 10, 4, 0, 0);
    Offered(HeroOffer);
    Records().shopRefreshDateString = now.UtcText();
    store->isFarAway = isTapNeeded;
    OpenShop();
    Wait(2);
    EXPECT_FALSE(FindComponent<Reveal>());
    Wait(6);
    store->isFarAway = false;
    const auto& row = dynamic_cast<HeroPurchaseItemController&>(*Row(HeroOffer));
    if (isTapNeeded) Press(row.buyCashButton->object);
    Wait(3);
    EXPECT_EQ(Count().treasure, 15);
    EXPECT_TRUE(FindComponent<Reveal>());
    EXPECT_TRUE(row.buyCashButtonText->GetText().ends_with("EUR")) << row.buyCashButtonText->GetText();
  }
}

// A payment that the store couldn't finish stands in the way of the next one only as long as it can't.
TEST_F(ShopTest, TheSameGoodsAgain) {
  TavroIAPManager& till = *TavroIAPManager::Instance;
  enum { Busy, Deaf, Well };
  for (const auto& [state, paid] :
       {std::pair(Busy, 1), std::pair(Busy, 1), std::pair(Well, 2), std::pair(Deaf, 3), std::pair(Well, 4)}) {
    store->isBusy = state == Busy;
    store->isDeaf = state == Deaf;
    till.Buy(Product::smallpack);
    Wait(6);
    Files::WaitForDisk();  // nothing is finished before
    Wait(1);
    EXPECT_FALSE(WaitOverlay::IsUp());
    EXPECT_EQ(store->paid, paid);
    EXPECT_EQ(Owned().pouchState->currentFill, 4400 * paid);
  }
  EXPECT_TRUE(Records().unfinishedPayments.IsEmpty());
  // The store has forgotten that one is finished. It tells of it once more, and sells nothing: nobody waits.
  store->unfinished = {{"smallpack", StoreService::State::Purchased, "", Records().finishedPayments.First()}};
  for (const int paid : {4, 5}) {
    till.Buy(Product::smallpack);
    Wait(6);
    Files::WaitForDisk();
    Wait(1);
    EXPECT_FALSE(WaitOverlay::IsUp());
    EXPECT_EQ(store->paid, paid);
    EXPECT_EQ(Owned().pouchState->currentFill, 4400 * paid);
  }
}

// The app ends when the store has finished a payment, and the game hasn't heard of it yet.
TEST_F(ShopTest, FinishedUnheard) {
  for (int bought = 1; bought <= 2; ++bought) {
    Files::WaitForDisk();
    TavroIAPManager::Instance->Buy(Product::smallpack);
    while (store->paid < bought) Loop::Tick(1 / 60.0f);
    while (!store->unfinished.IsEmpty()) Loop::Tick(1 / 60.0f);
    KillAndStartAgain();
    EXPECT_EQ(Records().unfinishedPayments.Count(), 1);
    EXPECT_EQ(Owned().pouchState->currentFill, 4400 * bought);
  }
}

// A payment comes late, and nobody is in the shop. It brings all that it says, or the store isn't told that
// it is finished and gives the money back.
TEST_F(ShopTest, LatePayments) {
  Own(0, 0, 4, 0, 0);
  ShopOffers::Replace(false, now);
  const auto spells = Player().GetPossibleCardsToUnlockFromCollection();
  const SpellName offered = ShopOffers::Current().First()->CardName;
  for (const SpellName spell : spells)
    if (spell != offered && Player().GetPossibleCardsToUnlockFromCollection().Count() > 3)
      Owned().unlockedSpellCards.Add(spell);
  const auto pay = [&](Product product) {
    store->unfinished.Add({NameOf(product), StoreService::State::Purchased, "", NameOf(product)});
    const Wealth before = Count();
    store->onTransaction.Raise(store->unfinished.Last());
    Files::WaitForDisk();
    Wait(1);
    const bool isFinished = store->unfinished.IsEmpty();
    EXPECT_EQ(isFinished, !(Count() == before)) << NameOf(product);
    store->unfinished.Clear();
    return Count().Since(before);
  };
  EXPECT_EQ(pay(Product::boosterpack), Wealth());
  EXPECT_EQ(pay(Product::starterpack), (Wealth{.treasure = 15, .spells = 3, .items = 3}));
  ShopOffers::Update();
  EXPECT_TRUE(ShopOffers::Current().First()->offerWasPurchased);
  Records().finishedPayments.Clear();
  EXPECT_EQ(pay(Product::starterpack), Wealth());

  for (const int more : {1, 1, 0}) {  // the second time for the size that he has already
    EXPECT_EQ(pay(Product::vevozoupgrade1).pouch, more);
    Records().finishedPayments.Clear();
  }
  for (const auto& [product, gold] : {std::pair(Product::smallpack, 4400), std::pair(Product::bigpack, 17000),
                                      std::pair(Product::massivepack, 62000)})
    EXPECT_EQ(pay(product).gold, gold);
  EXPECT_EQ(pay(Product::chestpack).chests, 7);
  EXPECT_TRUE(Records().pendingChestUnlockData.All(
      [](const auto& chest) { return chest->shouldRewardAtLeast250Gold; }));

  // It can tell of a payment before it has said what it sells.
  TavroIAPManager& till = *TavroIAPManager::Instance;
  const int gold = Count().gold;
  till.isInit = false;
  store->onTransaction.Raise({"smallpack", StoreService::State::Purchased, "", "early"});
  till.InitIAPManager();
  Wait(1);
  EXPECT_EQ(Count().gold, gold + 4400);
}

// The curtain is closing already: a banner tells of each spell and item.
TEST_F(ShopTest, APaymentAfterTheLastMoment) {
  Own(10, 10, 4, 0, 0);
  Offered(HeroOffer);
  Records().shopRefreshDateString = now.UtcText();
  OpenShop();
  Wait(8);
  shop->Close();
  const auto& banners = NotificationManager::Instance->notificationQueue;
  const int before = banners.Count();
  store->onTransaction.Raise({"starterpack", StoreService::State::Purchased, "", "late"});
  EXPECT_GE(banners.Count() - before, 6);
  Wait(1);
  EXPECT_FALSE(FindComponent<Reveal>());
}

// Whom a payment was for doesn't depend on who is on the shelf when it comes.
TEST_F(ShopTest, AHeroIsPaidForLate) {
  Own(10, 10, 1, 0, 0);
  const Offer offer = Offered(HeroOffer);
  const auto heroes = Player().GetPossibleHeroesToUnlock();
  const auto order = [&](int hero, StoreService::State end) {
    offer->HeroData = heroes[hero];
    store->nextEnd = end;
    TavroIAPManager::Instance->Buy(Product::hero);
    Wait(8);
  };
  const auto pay = [&](const std::string& id) {
    KillAndStartAgain();
    store->onTransaction.Raise({"hero", StoreService::State::Purchased, "", id});
    return Owned().unlockedHeroes.Last();
  };
  Player().Save();
  order(0, StoreService::State::Deferred);
  order(1, StoreService::State::Deferred);
  order(2, StoreService::State::Cancelled);
  EXPECT_EQ(pay("a"), heroes[1]->heroName);
  Owned().UnlockHero(heroes[0]->heroName);  // for gold, meanwhile
  const int owned = Owned().unlockedHeroes.Count();
  pay("b");
  EXPECT_EQ(Owned().unlockedHeroes.Count(), owned);
  EXPECT_FALSE(Records().unfinishedPayments.Contains("b"));
}

// All that a pack holds is shown, one after the other, although the rows are made anew meanwhile. What stays
// on the shelf then says what is true now.
TEST_F(ShopTest, EveryNewCardIsShown) {
  Own(0, 0, 4, 0, 0);
  const auto spells = Player().GetPossibleCardsToUnlockFromCollection();
  for (int i = 7; i < spells.Count(); ++i) Owned().unlockedSpellCards.Add(spells[i]);
  ShopOffers::Replace(false, now);
  Records().shopRefreshDateString = now.UtcText();
  OpenShop();
  Wait(8);
  ASSERT_TRUE(Row(StarterOffer));
  const auto says = [&](Type type) {
    return Row(type)->object->GetAllBelow<Text>().Select([](const auto& text) { return text->GetText(); });
  };
  const auto before = says(ChestPackOffer);
  ChestManager::Instance->dailyValueSpent = 1000;  // so many chests today that the next ones hold less
  Row(StarterOffer)->Buy();
  Ref<Reveal> last;
  int shown = 0;
  for (int taps = 0; taps < 300 && (taps < 10 || shop->IsSelling()); ++taps) {
    Wait(0.4f);
    Input::PressBack();  // it stays open
    const Ref<Reveal> reveal = FindComponent<Reveal>();
    if (!reveal) continue;
    if (reveal != last) ++shown;
    last = reveal;
    reveal->tapButton->Click();
  }
  EXPECT_EQ(shown, 6);
  ASSERT_TRUE(shop);
  Row(HeroOffer)->Buy();  // one tap too many for the packs
  EXPECT_FALSE(shop->IsSelling());
  EXPECT_FALSE(Row(BoosterPackOffer));
  const auto odds = says(ChestPackOffer), price = says(CardOfferVertical);
  EXPECT_NE(odds, before);
  shop->RestoreShop();
  EXPECT_EQ(says(ChestPackOffer), odds);
  EXPECT_EQ(says(CardOfferVertical), price);
}

// The second step costs and brings what it says: the row changes with the first one. The room that
// advertisements have added stays.
TEST_F(ShopTest, VevozoGrowsTwice) {
  Own(10, 10, 1, 70, 0);
  Owned().pouchState->boostAmount = 300;
  Offered(VevozoUpgradeOffer);
  Records().shopRefreshDateString = now.UtcText();
  OpenShop();
  Wait(8);
  for (const auto& [step, price, next] :
       {std::tuple("(1/2)", " 7,99 EUR", "800"), std::tuple("(2/2)", " 8,99 EUR", "1800")}) {
    const auto row = Row(VevozoUpgradeOffer);
    ASSERT_TRUE(row);
    EXPECT_NE(dynamic_cast<StoreOfferRow&>(*row).headlineText->GetText().find(step), std::string::npos);
    EXPECT_TRUE(row->buyButtonText->GetText().ends_with(price)) << row->buyButtonText->GetText();
    EXPECT_NE(dynamic_cast<VevozoPurchaseItemController&>(*row).nextStorageText->GetText().find(next),
              std::string::npos);
    EXPECT_TRUE(row->buyButton->IsInteractable());
    Files::WaitForDisk();
    row->Buy();
    row->Buy();
    Wait(5);
  }
  EXPECT_EQ(store->paid, 2);
  EXPECT_EQ(EconomyData::GetPouchMax(Owned().pouchState), 1800);
  EXPECT_EQ(Owned().pouchState->currentFill, 70);
  EXPECT_FALSE(Row(VevozoUpgradeOffer)->buyButton->object->IsActive());
}

// The tour of the shop: a gift, one button that answers, a spell, and out again.
TEST_F(ShopTest, TheMerchantsTour) {
  const auto begin = [this] {
    TutorialManager::Instance->isTutorial = true;
    TutorialManager::Instance->stateMachine->ChangeState(New<MerchantState>());
    Wait(1);
    OpenShop();
    Wait(8);
  };
  Own(0, 0, 1, 0, 0);
  begin();
  EXPECT_EQ(Count().gold, 100);
  EXPECT_TRUE(Records().tutorialData->merchantTutorialDone);
  const auto card = Row(CardOfferVertical), item = Row(ItemOfferVertical);
  const auto tapThrough = [&](const std::function<bool()>& isThere) {
    for (int taps = 0; taps < 60 && !isThere(); ++taps) {
      EXPECT_FALSE(item && item->buyButton->IsInteractable());
      EXPECT_FALSE(shop && shop->closeButton->IsInteractable());
      if (const Ref<Reveal> reveal = FindComponent<Reveal>())
        reveal->tapButton->Click();
      else
        TutorialEvents::OnTutorialBubbleConfirmed.Raise();
      Wait(1);
    }
    EXPECT_TRUE(isThere());
  };
  tapThrough([&] { return card->buyButton->IsInteractable(); });
  card->offer->discountPercentage = 10;
  card->Setup();
  const int spells = Count().spells;
  const auto isItemPale = [&] {
    return item->buyButtonText->GetText().find("<alpha=#55>") != std::string::npos;
  };
  EXPECT_FALSE(isItemPale()) << "the gift pays it";
  card->Buy();
  EXPECT_TRUE(isItemPale());
  tapThrough([&] { return !shop; });
  EXPECT_EQ(Count().spells, spells + 1);
  EXPECT_EQ(Count().gold, 100 - 63);

  Own(100, 0, 1, 0, 0);
  begin();
  tapThrough([&] { return !shop; });  // though there is no spell to buy
  TutorialManager::Instance->isTutorial = false;
}

// More room for an advertisement, once for each that was watched to its end. The hero's card shows it, and
// what else becomes of the gold.
TEST_F(ShopTest, RoomForAnAdvertisement) {
  Begin();
  const auto showsPurse = [&] {
    return Hero()->cardUI->goldText->GetText() == TextUtility::GetGoldAndPouchText(Game().gold);
  };
  Owned().AddGoldToVevozo(100);
  Owned().RemoveGoldFromVevozo(30);
  EXPECT_TRUE(showsPurse());
  for (const auto& [end, gained] :
       {std::pair(AdsService::Notice::Closed, 0), std::pair(AdsService::Notice::Rewarded, 150),
        std::pair(AdsService::Notice::Rewarded, 150)}) {
    ads->nextEnd = end;
    const int before = Owned().pouchState->boostAmount;
    Press(Hud().vevozo);
    Wait(1);
    const Ref<BoostVevozoMenuController> menu = FindComponent<BoostVevozoMenuController>();
    ASSERT_TRUE(menu);
    for (int taps = 0; taps < 3; ++taps) menu->Confirm();
    menu->Close();
    Wait(6);
    EXPECT_FALSE(menu);
    EXPECT_EQ(Owned().pouchState->boostAmount - before, gained);
    EXPECT_TRUE(showsPurse());
  }
  KillAndStartAgain();
  EXPECT_EQ(Owned().pouchState->boostAmount, 300);
}

// A slow server lets the player begin a day's game when he has long gone to the merchant.
TEST_F(ShopTest, APriceThatIsTakenLate) {
  using Coin = AdOrCoins::Coin;
  Own(0, 0, 1, 400, 5);
  OpenShop();
  Wait(8);
  for (const auto& [coin, fee] : {std::pair(Coin::currency, 300), std::pair(Coin::treasure, 1)}) {
    for (const int choice : {-1, 0, 1}) {  // who thinks better of it pays nothing, nor does an advertisement
      const Held<AdOrCoins> payment = AdOrCoins::Ask(coin, fee, RewardedAd::Placement::Weekly_Restart);
      Wait(2);
      Answer(choice);
      Wait(3);
      payment->Take();
    }
  }
  EXPECT_NE(shop->goldText->GetText().find(">100/"), std::string::npos) << shop->goldText->GetText();
  EXPECT_NE(shop->currencyText->GetText().find(">4"), std::string::npos) << shop->currencyText->GetText();
}

// The player pays with what he has chosen, and once.
TEST_F(ShopTest, TwoWaysToPay) {
  const struct {
    Type type;
    int choice, gold, treasure;
  } cases[] = {
      {FreeCurrencyOffer, -1, 2000, 20}, {HeroOffer, -1, 2000, 20},  // he thinks better of it
      {FreeCurrencyOffer, 0, 2000, 21},                              // for an advertisement
      {FreeCurrencyOffer, 1, 1200, 21},  {HeroOffer, 0, 1000, 20},
      {HeroOffer, 1, 2000, 10},          {SpellVariantOffer, 0, 2000, 18},  // there is only one way
  };
  for (const auto& [type, choice, gold, treasure] : cases) {
    SCOPED_TRACE(NameOf(type) + " " + std::to_string(choice));
    Own(type == SpellVariantOffer ? 42 : 10, 10, 4, 2000, 20);
    Offered(type);
    Records().shopRefreshDateString = now.UtcText();
    OpenShop();
    Wait(8);
    for (int again = 0; again < 2; ++again) {
      Row(type)->Buy();
      Wait(2);
      if (FindComponent<CurrencySelectionMenuController>()) Answer(choice);
      Wait(3);
      for (int taps = 0; taps < 20; ++taps) {
        if (const auto reveal = FindComponent<Reveal>()) reveal->tapButton->Click();
        Wait(0.5f);
      }
      EXPECT_EQ(std::pair(Count().gold, Count().treasure), std::pair(gold, treasure));
      EXPECT_NE(shop->currencyText->GetText().find(">" + std::to_string(treasure)), std::string::npos);
    }
    shop->Close();
    Wait(5);
  }
}

// A chest has given what the shop sells, and then all there was.
TEST_F(ShopTest, AShineThatCameFromElsewhere) {
  Own(42, 0, 1, 0, 10);
  const Offer offer = Offered(SpellVariantOffer);
  Records().shopRefreshDateString = now.UtcText();
  OpenShop();
  Wait(8);
  const auto sold = offer->spellVariantOfferData;
  Player().UnlockVariantForSpellCard(sold->cardName, sold->cardVariant);
  ShopMenuController::OnSpellVariantUnlocked.Raise();
  EXPECT_NE(offer->spellVariantOfferData, sold);
  EXPECT_TRUE(Row(SpellVariantOffer));
  while (Owned().CanUnlockVariant()) Player().UnlockSpellCardVariant();
  Wait(1);
  EXPECT_FALSE(Row(SpellVariantOffer));
}

}  // namespace
