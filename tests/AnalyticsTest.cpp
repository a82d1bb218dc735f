/*
 * Tests AnalyticsManager with a Notebook in the place of the real service, which turns what it is
 * sent into lines of text that can be compared. Watched sets the clock and hands the notebook to
 * Services, and as a base it stands before PlayerFixture, so both are done before the player's
 * side is built. Events() empties the notebook as it reads it, so a check sees only what has come
 * since the one before.
 */
#include <gtest/gtest.h>

#include "platform/device/Loop.h"
#include "services/AnalyticsManager.h"
#include "support/PlayerFixture.h"

namespace {

// Writes down what it is told: "game_start game_mode=classic difficulty=0".
struct Notebook : AnalyticsService {
  bool isCollecting = true;
  List<std::string> events, errors;
  void Start(Reply<std::string> done) override {
    // The answer comes a frame later and not within the call, so whoever starts the service has to
    // let the loop run before it counts as started.
    CallNextFrame([done] { done(""); });
  }
  void SetCollecting(bool collecting) override { isCollecting = collecting; }
  void Send(const std::string& event, const Parameters& parameters) override {
    std::string line = event;
    for (const auto& [name, value] : parameters) {
      line += " " + name + "=";
      if (const auto* const text = std::get_if<std::string>(&value)) line += *text;
      if (const auto* const whole = std::get_if<int64_t>(&value)) line += std::to_string(*whole);
      // to_string writes six decimals, and four characters of them are kept: 7.5 becomes 7.500000
      // and then 7.50.
      if (const auto* const part = std::get_if<double>(&value)) line += std::to_string(*part).substr(0, 4);
    }
    events.Add(line);
  }
  void ReportError(const std::string& text, bool isFatal) override {
    if (isFatal) errors.Add(text);
  }
};

struct Watched {
  Held<Notebook> notebook = New<Notebook>();
  Watched() {
    // An hour before midnight, so that two hours of play end on the next day.
    DateTime::SetTestTime(DateTime::Of(2026, 6, 1, 23));
    Services::analytics = notebook;
  }
};

struct AnalyticsTest : testing::Test, Watched, PlayerFixture {
  AnalyticsManager& analytics = *AnalyticsManager::Instance;
  GeneralSaveData& save = *player.generalSaveData;
  List<std::string> Events() { return std::exchange(notebook->events, {}); }
  void Agree() {
    save.hasGivenPrivacyConsent = true;
    Loop::Play(0.1f);
  }
};

TEST_F(AnalyticsTest, NothingIsCountedBeforeThePlayerAgrees) {
  Loop::Play(1);
  analytics.ReportTimeUntilFirstPurchase("Hero");
  analytics.ReportGameStart(GameMode::Mode::classic, HeroData::HeroName::Imp, 0);
  EXPECT_EQ(Events(), List<std::string>());
  EXPECT_FALSE(notebook->isCollecting);
  EXPECT_FALSE(save.hasMadeFirstPurchase);

  // The snapshot tells the 2 as today's and then the count moves on: today's goes to 0 and
  // yesterday's to 2.
  save.capHitsToday = 2;
  Agree();
  EXPECT_TRUE(notebook->isCollecting);
  EXPECT_EQ(Events(),
            (List<std::string>{"econ_daily_snapshot day=0 wallet_tier=0 gold_balance=0 cap_hits_today=2 "
                               "cards_unlocked=0 items_unlocked=0 runs_completed_today=0 "
                               "gold_earned_today=0 gold_spent_today=0"}));
  EXPECT_EQ(save.capHitsToday, 0);
  EXPECT_EQ(save.capHitsYesterday, 2);
  analytics.ReportGameStart(GameMode::Mode::classic, HeroData::HeroName::Imp, 0);
  EXPECT_EQ(Events(), (List<std::string>{"game_start game_mode=classic hero_type=Imp difficulty=0"}));
  Loop::Play(2 * 3600, 600);  // past midnight
  EXPECT_EQ(analytics.GetDaySinceInstall(), 1);
  EXPECT_EQ(Events(), List<std::string>()) << "one snapshot a start";
}

TEST_F(AnalyticsTest, WhatIsBoughtTellsOfTheCollection) {
  Agree();
  // Throws away the daily snapshot that agreeing has set off.
  Events();
  OwnSpells(data.GetAllNonClassCardAbilities(true).Count());
  save.totalGamesWon = 4;
  save.totalTimeSpendInGame = 7.5f;
  analytics.ReportCardPurchased();
  analytics.ReportTimeUntilFirstPurchase("StarterOffer");
  analytics.ReportTimeUntilFirstPurchase("ChestOffer");
  const List<std::string> events = Events();
  // The second purchase, of the ChestOffer, adds no line: only one purchase can be the first.
  ASSERT_EQ(events.Count(), 3);
  EXPECT_EQ(events[0], "card_purchased pct_card_unlocks_complete=100 time_in_game=7.50 total_games_won=4");
  EXPECT_TRUE(events[1].starts_with("total_progress_after_purchase total_pct_complete="));
  EXPECT_TRUE(events[2].starts_with("time_until_first_purchase purchase_type=StarterOffer"));

  // An empty notice leaves no line, so two lines come from these three calls. In the last the
  // notice still says Rewarded, but the line says interstitial: the type follows the flags.
  // Revenue is named only once it is set.
  analytics.ReportAdWatched({}, true, true);
  AdsService::Told told{AdsService::Kind::Rewarded, AdsService::Notice::Rewarded, "u", "p", "n", "", ""};
  analytics.ReportAdWatched(told, true, true);
  told.revenue = 0.25;
  analytics.ReportAdWatched(told, false, false);
  EXPECT_EQ(Events(),
            (List<std::string>{
                "ad_impression ad_unit_id=u ad_placement_name=p ad_network=n ad_type=rewarded completed=1",
                "ad_impression ad_unit_id=u ad_placement_name=p ad_network=n ad_type=interstitial "
                "completed=0 ad_revenue_usd=0.25"}));
  // Halves go to the even number: 12.5 becomes 12 and 37.5 becomes 38. None of none is 0 and no
  // division by zero.
  for (const auto& [owned, all, percent] :
       {std::tuple(1, 3, 33), std::tuple(1, 8, 12), std::tuple(3, 8, 38), std::tuple(0, 0, 0)})
    EXPECT_EQ(AnalyticsManager::GetPercentageCompleted(owned, all), percent);
}

TEST_F(AnalyticsTest, AnErrorThatNobodyCaughtIsReported) {
  Loop::Play(0.1f);
  // Must stay out of the list below, since the notebook keeps only errors that are reported as
  // fatal.
  LogError("somebody took care of this one");
  CallGuarded("a test", "nobody", [] { throw Gone("it has gone"); });
  EXPECT_EQ(notebook->errors, (List<std::string>{"a test of 'nobody': it has gone"}));
}

}  // namespace
