#include <gtest/gtest.h>

#include "app/WaitOverlay.h"
#include "platform/base/DateTime.h"
#include "platform/device/Loop.h"
#include "platform/touch/Input.h"
#include "playerdata/Player.h"
#include "services/AdPolicyManager.h"
#include "services/AdsMediationManager.h"
#include "services/RewardedAd.h"
#include "shop/TavroIAPManager.h"
#include "support/RunFixture.h"
#include "support/StoreAndAds.h"
#include "table/screens/AdOrCoins.h"

namespace {

using Product = TavroIAPManager::PurchaseType;
using State = TavroIAPManager::PurchaseState;
using StoreState = StoreService::State;
using Ended = AdsMediationManager::RewardedResult;

struct MoneyTest : testing::Test, StoreAndAds<>, RunFixture {
  MoneyTest() {
    DateTime::SetTestTime(DateTime::Of(2026, 12, 23));
    Wait(1);
  }
  void TearDown() override { EXPECT_FALSE(WaitOverlay::IsUp()); }
  static TavroIAPManager& Shop() { return *TavroIAPManager::Instance; }
};

TEST_F(MoneyTest, EveryPurchaseEnds) {
  struct {
    StoreState end;
    float seconds;
    State state;
    bool hasPaid;
  } const cases[] = {
      {StoreState::Cancelled, 1, State::purchaseFailed, false},
      {StoreState::Failed, 1, State::purchaseFailed, false},
      {StoreState::Deferred, 1, State::purchaseFailed, false},
      {StoreState::Purchased, -1, State::purchaseFailed, false},  // the store says nothing at all
      {StoreState::Purchased, 1, State::purchaseCompleted, true},
  };
  for (const auto& c : cases) {
    store->nextEnd = c.end;
    store->seconds = c.seconds;
    Shop().Buy(Product::chestpack);
    EXPECT_EQ(Shop().currentPurchaseState, State::purchaseInProgress);
    EXPECT_TRUE(WaitOverlay::IsUp());
    // Neither notice is about the chestpack, so neither a foreign failure nor a foreign success
    // may end the purchase that is running.
    store->onTransaction.Raise({"smallpack", StoreState::Failed, "of another one"});
    store->onTransaction.Raise({"a hat", StoreState::Purchased, ""});
    EXPECT_EQ(Shop().currentPurchaseState, State::purchaseInProgress);
    // Longer than the shop's own limit, so that the silent case runs into it. The other cases have
    // ended after one second.
    Wait(Shop().longestWaitSeconds + 1);
    EXPECT_EQ(Shop().currentPurchaseState, c.state);
    // The records last through the loop, so the paid case has to come last: a purchase before the
    // failed ones would leave the flag set for them.
    EXPECT_EQ(Records().hasMadeFirstPurchase, c.hasPaid);
  }
}

TEST_F(MoneyTest, PricesAreShownInTheStoresCurrency) {
  // The number keeps the separators of the store's text and the currency code goes behind it:
  // "€1,99" becomes "1,99 EUR", and the dots of "Rs." and "kr." are dropped. Arabic digits are
  // replaced using the numeric price, 49.99; where that price is 0, the store's text stays as it
  // is.
  for (const auto& [text, currency, price, shown] :
       {std::tuple("€1,99", "EUR", 1.99, "1,99 EUR"), std::tuple("$4.99", "USD", 4.99, "4.99 USD"),
        std::tuple("Rs. 99", "INR", 99.0, "99 INR"),
        std::tuple("1.234,50 kr.", "DKK", 1234.5, "1.234,50 DKK"),
        std::tuple("٤٩٫٩٩ ج.م.", "EGP", 49.99, "49.99 EGP"),
        std::tuple("٤٩٫٩٩ ج.م.", "EGP", 0.0, "٤٩٫٩٩ ج.م.")}) {
    Shop().products = {{"hero", text, currency, price}};
    EXPECT_EQ(Shop().GetLocalizedPriceForPurchaseType(Product::hero), shown);
  }
  // Only the hero is in the product list, and a product that isn't there has an empty price.
  EXPECT_EQ(Shop().GetLocalizedPriceForPurchaseType(Product::bigpack), "");
}

TEST_F(MoneyTest, AWatchedAdvertisementHasOneOutcome) {
  List<Ended> heard;
  const auto show = [&](AdsService::Notice end) {
    ads->nextEnd = end;
    heard.Clear();
    // Outcomes are collected in a list, so a second call for the same advertisement fails the
    // comparison just as a missing one does.
    AdsMediationManager::Instance->ShowRewarded(
        AdsMediationManager::RewardedPlacementNames::Shop_Refresh,
        [&](const AdsMediationManager::RewardedOutcome& outcome) { heard.Add(outcome.Result); }, {});
  };
  using Notice = AdsService::Notice;
  for (const auto& [end, result] :
       {std::pair(Notice::Rewarded, Ended::Success), std::pair(Notice::Closed, Ended::ClosedNoReward),
        std::pair(Notice::DisplayFailed, Ended::DisplayFailed)}) {
    show(end);
    Wait(3);
    EXPECT_EQ(heard, List<Ended>{result});
  }
  // Another one can't be loaded, while this one is shown or when its reward comes half a second late.
  for (const auto& [end, seconds] : {std::pair(Notice::Rewarded, 0.5f), std::pair(Notice::Closed, 1.5f)}) {
    show(end);
    Wait(seconds);
    ads->onNotice.Raise({AdsService::Kind::Rewarded, Notice::LoadFailed});
    EXPECT_TRUE(heard.IsEmpty());
    // At 1.5 seconds the close has not yet been reported as an outcome. A reward arriving now
    // still turns it into Success, and ClosedNoReward must not follow.
    if (end == Notice::Closed) ads->onNotice.Raise({AdsService::Kind::Rewarded, Notice::Rewarded});
    Wait(3);
    EXPECT_EQ(heard, List<Ended>{Ended::Success});
  }
}

// The player has come back, or his finger reaches the game, and nothing says that it has ended. What it pays
// may still come: then it pays the next one, also when that one is shown already.
TEST_F(MoneyTest, AnAdvertisementThatNeverEnds) {
  using Placement = RewardedAd::Placement;
  const auto reward = [&] {
    ads->onNotice.Raise({AdsService::Kind::Rewarded, AdsService::Notice::Rewarded});
  };
  ads->seconds = -1;
  for (const bool sendsTheGameAway : {true, false}) {
    const Held<RewardedAd> ad = RewardedAd::Show(Placement::Shop_Refresh);
    Wait(1);
    Input::Press({});  // a second tap on the button
    // Time alone doesn't end it. That takes a return to the game or a number of taps that reach
    // it, followed by some seconds.
    Wait(60);
    EXPECT_FALSE(ad->IsOver());  // perhaps it is long
    if (sendsTheGameAway) {
      Loop::Pause();
      Loop::Resume();
    }
    for (int taps = 0; taps < 8; ++taps) {
      if (!sendsTheGameAway) Input::Press({});
      Wait(1);
    }
    EXPECT_TRUE(ad->IsOver());
    EXPECT_FALSE(ad->isWatched);
    EXPECT_FALSE(WaitOverlay::IsUp());
  }

  const Held<RewardedAd> again = RewardedAd::Show(Placement::Shop_Refresh);
  Wait(1);
  reward();
  EXPECT_TRUE(again->isWatched);
  // The advertisement on show is already paid, so this second reward is kept. The next one is
  // closed without a reward and counts as watched all the same, even for another placement; the
  // one after that gets nothing, as the kept reward is used up.
  reward();
  ads->nextEnd = AdsService::Notice::Closed;
  ads->seconds = 1;
  for (const bool isPaid : {true, false}) {
    const Held<RewardedAd> next = RewardedAd::Show(Placement::Daily_Free_Chest);
    Wait(4);
    EXPECT_TRUE(next->IsOver());
    EXPECT_EQ(next->isWatched, isPaid);
  }
}

TEST_F(MoneyTest, AnAdvertisementThatEndedLateLeavesTheNextOneWatchedOver) {
  bool isOver = false;
  ads->seconds = -1;
  AdsMediationManager::Instance->ShowInterstitial(
      AdsMediationManager::InterstitialPlacementNames::Level_Complete, [&](const auto&) { isOver = true; }, {});
  Loop::Pause();
  Loop::Resume();
  Wait(8);
  ASSERT_TRUE(isOver);
  const Held<RewardedAd> next = RewardedAd::Show(RewardedAd::Placement::Shop_Refresh);
  Wait(1);
  // The interstitial was given up long ago, and its late close arrives while the rewarded one is
  // showing. It must not stop the watch that ends the rewarded one after the return.
  ads->onNotice.Raise({AdsService::Kind::Interstitial, AdsService::Notice::Closed});
  Loop::Pause();
  Loop::Resume();
  Wait(8);
  EXPECT_TRUE(next->IsOver());
}

// He has watched it, and midnight has taken away what it was for.
TEST_F(MoneyTest, AnAdvertisementThatBoughtNothing) {
  // The order matters, as each round lives on what the last one left. The first is watched but
  // never taken, so the second counts as watched with no advertisement ready. That one is taken,
  // and the third finds nothing.
  for (const auto& [isWatched, isBought] :
       {std::pair(true, false), std::pair(true, true), std::pair(false, false)}) {
    const Held<AdOrCoins> payment =
        AdOrCoins::Ask(AdOrCoins::Coin::currency, 300, RewardedAd::Placement::Daily_Quest_Reroll);
    Wait(3);
    EXPECT_EQ(payment->isWatched, isWatched);
    if (isBought) payment->Take();
    ads->isReady = false;  // the next one needs none
  }
}

// Without a connection neither the service nor an advertisement comes, and perhaps no answer either. Each
// time the player asks it is tried again.
TEST_F(MoneyTest, AnAdvertisementIsLoadedWhenItIsAskedFor) {
  struct FarAway : AdsStandIn {
    int starts = 0, loads = 0;
    bool isSilent = false;
    void Start(const std::string&, const std::string&, Reply<std::string> done) override {
      const bool hasFailed = ++starts < 2;
      if (hasFailed && isSilent) return;
      CallNextFrame([done, hasFailed] { done(hasFailed ? "no connection" : ""); });
    }
    void Load(Kind kind) override {
      // The count goes up only for rewarded loads, because && stops at another kind. The first of
      // them fails and the second succeeds.
      isReady = kind == Kind::Rewarded && ++loads > 1;
      if (!isReady && isSilent) return;
      Told told;
      told.kind = kind;
      told.notice = isReady ? Notice::Loaded : Notice::LoadFailed;
      CallNextFrame([this, told] { onNotice.Raise(told); });
    }
  };
  for (const bool isSilent : {false, true}) {
    const Held<FarAway> service = New<FarAway>();
    service->isReady = false;
    service->isSilent = isSilent;
    Services::ads = service;
    KillAndStartAgain();
    if (isSilent) Wait(31);
    // Each question sets off the next attempt. The first finds a failed start and starts the
    // service again, the second finds a failed load and loads again, and the third finds the
    // advertisement. A silent service needs 31 seconds at each stage, as only the time limit ends
    // an attempt.
    for (const bool isThere : {false, false, true}) {
      EXPECT_EQ(AdsMediationManager::Instance->IsRewardedReady(), isThere) << isSilent;
      Wait(isSilent ? 31 : 1);
    }
  }
}

TEST_F(MoneyTest, AdvertisementsBetweenRunsAreFair) {
  AdPolicyManager& policy = *AdPolicyManager::Instance;
  const auto played = [&](float seconds) {
    policy.AddGameplayTime(seconds);
    return policy.ShouldShowInterstitial();
  };
  EXPECT_FALSE(played(1000));  // a new player
  EXPECT_FALSE(Records().adPolicyInstallTimeUTC.empty());
  policy.gracePeriodDays = 0;
  // No time is added here: the 1000 seconds from before still count once the grace period is gone.
  EXPECT_TRUE(played(0));
  policy.OnInterstitialShown();
  // Showing one sets the played time back, and these 61 seconds don't count as play: 359 is still
  // too little, and one more makes the 360 that are needed.
  Wait(61);
  EXPECT_FALSE(played(359));
  EXPECT_TRUE(played(1));
  store->seconds = 0;
  Shop().Buy(Product::chestpack);
  Wait(1);
  EXPECT_FALSE(played(1000));  // from then on
  // The interval shrinks with the days: 360 seconds through day 13, 85 percent of it from day 14,
  // which is 306, and 70 percent from day 30, which is 252.
  for (const auto& [days, seconds] :
       {std::pair(13, 360.0f), std::pair(14, 306.0f), std::pair(29, 306.0f), std::pair(30, 252.0f)})
    EXPECT_FLOAT_EQ(policy.GetCurrentInterstitialIntervalSeconds(days), seconds);
}

}  // namespace
