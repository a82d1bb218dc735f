#include <gtest/gtest.h>

#include <map>

#include "app/Menu.h"
#include "app/WaitOverlay.h"
#include "debug/CollectionOwner.h"
#include "debug/ObedientPlayer.h"
#include "gamedata/DailyDate.h"
#include "live/challenges/ChallengesMenuController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "live/weekly/WeeklyItemController.h"
#include "live/weekly/WeeklyMenuController.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Text.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "shop/ShopMenuController.h"
#include "standins/StandIns.h"
#include "support/Bookkeeper.h"
#include "support/CuriousPlayer.h"
#include "support/RunFixture.h"
#include "support/ScreenReader.h"
#include "support/Wanted.h"
#include "table/daily/DailyGameManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/RunMenu.h"
#include "tutorial/TutorialManager.h"

namespace {

using Trouble = ServerStandIn::Trouble;

int Gold() { return Player().unlocks->pouchState->currentFill; }

// Over New Year. Half past: what he buys seconds before midnight would go before anybody looks.
const DateTime firstMorning = DateTime::Of(2026, 12, 14, 8, 30);

// Before anything else is there: the player is as old as his month.
struct NewWorld {
  NewWorld() { DateTime::SetTestTime(firstMorning, 1); }
};

// A month in the life of one who presses everything, wins some and loses some, goes to bed with a menu open,
// travels, and lives where the network is as networks are. Somebody keeps his books.
struct MonthTest : testing::TestWithParam<int>, NewWorld, StandIns, RunFixture {
  // One seed feeds the fixture, the player and the dice. They must not draw from anything else, or
  // a failed month couldn't be played again from its number.
  MonthTest() : RunFixture(GetParam()), player(GetParam()), random(GetParam()) {
    server.players = 20;
    RunMenu::isTestThePlayer = true;
    OwnShareOfCollection(0.5f);
    GeneralSaveData& records = BeRegularGuest();
    records.treasure = 5;
    TutorialData& taught = *records.tutorialData;
    // These hints are marked as seen, so that they don't step in between the player and the table.
    taught.hasShownChestTutorial = taught.hasShownCrateTutorial = taught.hasShownCursedGoldTutorial =
        taught.hasShownMonsterInHandTutorial = true;
    taught.staleGameStateTutorialShownAmount = 3;
    Player().unlocks->pouchState =
        New<EconomyData::PouchState>(EconomyData::PouchLevel::Level3_Expensive, 1000);
    Player().Save();
    books.countWonWeeks = [this] { return CountWonWeeks(); };
    player.onPress = [this](const Ref<Button>& button) { books.Note(button); };
  }

  // ---- what he does
  void Step() {
    const bool canReachTable = GameController::Instance && Game().canPlay && !IsTutorial() &&
                               !WaitOverlay::IsUp() && !ChestManager::IsShowingChests();
    if (canReachTable && random.Next(4) != 0) {
      EndRun(random.Next(3) != 0);
    } else if (player.PressSomething()) {
      stillFor = 0;
      Wait(float(random.Next(25)) / 10);
    } else {
      Wait(5);
      stillFor += 5;
      ASSERT_LT(stillFor, 400) << "nothing answers any more; overlay " << WaitOverlay::IsUp();
    }
  }
  void EndRun(bool isWin) {
    // A won deck of the advanced mode isn't the end of the run, so no finished result is expected
    // on the server yet. Nor is one while the server is in trouble.
    const bool goesOn = isWin && CurrentMode() == GameMode::Mode::advanced;  // to the next deck
    const bool isRanked = IsDaily() && !goesOn && !isServerIll;
    player.log += isWin ? "wins\n" : "loses\n";
    for (int GameController::*const count :
         {&GameController::damageDealt, &GameController::healthHealed, &GameController::cardsSold,
          &GameController::damageBlocked, &GameController::defeatedMonsters, &GameController::spellsCasted,
          &GameController::bossesDefeated, &GameController::cardValuesIncreased})
      Game().*count = random.Next(200);  // for the day's quests
    if (random.Next(4) == 0) WishForThisRun();
    Start(GameController::Instance, Game().CoCoinCollectAnimation(Hero(), random.Next(300), false));
    if (!isRanked && random.Next(4) == 0) Put(SlotType::backpack, CardClass::chest, 0);
    books.EndRun(isWin);
    // Read before the game over, while the run and its date are still there. The date is the run's
    // own, which may be yesterday's if midnight has passed.
    const DateTime day = DayOfRun();
    Start(GameController::Instance, Game().CoGameOver(isWin));
    Wait(isRanked ? 15 : 5);
    if (!isRanked) return;
    const Held<DailyHighscore> row =
        server.Ranking(day).Find([](const auto& row) { return row->userid == "me"; });
    ++rankedGames;
    ASSERT_TRUE(row) << day.Text();
    EXPECT_TRUE(row->hasCompletedGame);
    EXPECT_TRUE(row->isWin || !isWin);  // a won day stays won
  }
  static DateTime DayOfRun() {
    DateTime day;
    ReadDailyDate(CurrentGame().dateTimeString, day);
    return day;
  }
  // What he does while nobody watches, so that he comes to the ends of things.
  void PlayFirstGamesOfChallenges() {
    if (GameController::Instance) return;  // it may be one of them
    constexpr int firstGames = 4;
    // Completes games until the fifth is the open one: a fresh challenge with one game goes round
    // at 1, 2, 3 and 4 and stops at 5. Unpaid challenges and those with a loss are left alone.
    for (const Held<ChallengeData>& challenge : Records().challenges)
      while (challenge->startFeePayed && challenge->Lost() == 0 && challenge->Games() <= firstGames) {
        challenge->challengeProgressData.Last()->isCompleted = true;
        challenge->challengeProgressData.Add(New<ChallengeProgressData>());
      }
    ChallengesProgressItemController::OnChallengeStatusUpdated.Raise();
  }
  static bool HasSavedRun(const ChallengeData& challenge) {
    return Player().HasSaveGameForMode(ChallengesManager::ModeOf(challenge));
  }
  void WinAndFallAsleep() {  // with the chests unclaimed
    // A fifth game with a saved run is left out, because that run is still to be played.
    for (const Held<ChallengeData>& challenge : Records().challenges)
      if (challenge->Games() == 5 && !HasSavedRun(*challenge))
        challenge->challengeProgressData.Last()->isCompleted = true;
    const bool knowsThisWeek =  // one that he hasn't looked at here is paid on the tablet
        Records().currentWeekly == WeeklyRewardData::GetWeekNumber(LocalDay());
    if (LocalDay().DayOfWeek() == 0 && knowsThisWeek) WinOnTablet(LocalDay());
    // What was changed above has to be saved before the game is killed, or it would be gone in the
    // morning. The books are compared first, so that a later difference can be laid to the
    // restart.
    Player().Save();
    player.log += "wins late at night\n";
    ASSERT_EQ(books.Compare(), "") << player.log;
    KillAndStartAgain();
    books.Restart();
  }
  void WishForThisRun() {  // the day's quests ask for just this hero and mode
    const auto& quests = Records().dailyQuests;
    // The copied list still holds handles to the same quests, so the additions reach the player's
    // records. Without quests the list is empty and nothing happens.
    for (const Held<DailyQuestData>& quest : quests.value_or(List<Held<DailyQuestData>>())) {
      quest->heroNames.Add(CurrentGame().heroData->heroName);
      quest->gameModes.Add(CurrentMode());
    }
  }
  // The clock runs without the zone, which is added here in hours: at 23:30 with zone 1 it is
  // already half past midnight of the next day.
  DateTime LocalDay() const { return now.AddSeconds(zone * 3600); }
  // Writes straight into the server's ranking, past the game on this device. His older row for
  // that day is removed first, so he has one row and it is a win.
  void WinOnTablet(const DateTime& day) {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = "me";
    row->hasCompletedGame = row->isWin = true;
    row->heroEquipmentData = New<HeroEquipmentData>();
    List<Held<DailyHighscore>>& ranking = server.Ranking(day);
    ranking.RemoveAll([](const auto& other) { return other->userid == "me"; });
    ranking.Add(row);
  }
  // Counted from the server's rows alone, so it can check what the game paid. A week runs from
  // Monday and needs seven won days; six count for nothing. It begins a week before the month
  // does.
  int CountWonWeeks() {
    int weeks = 0;
    for (DateTime monday = DateTime::Of(2026, 12, 7); monday < now; monday = monday.AddDays(7)) {
      int won = 0;
      for (int day = 0; day < 7; ++day)
        won += server.Ranking(monday.AddDays(day)).Any([](const auto& row) {
          return row->userid == "me" && row->isWin;
        });
      weeks += won == 7;
    }
    return weeks;
  }

  // Whoever looks at a day, before it, on it or later, sees the same game.
  void CompareGamesOfDays() {
    const Ref<WeeklyMenuController> menu = FindComponent<WeeklyMenuController>();
    if (!menu) return;
    for (const Ref<WeeklyItemController>& row :
         menu->scrollUI->content->GetAllBelow<WeeklyItemController>()) {
      const std::string game = row->infoText->GetText() + row->heroNameText->GetText();
      // try_emplace stores the text when a day is first seen and otherwise leaves the old one,
      // returning its entry either way. A first look thus compares with itself, and later ones
      // with the first.
      ASSERT_EQ(gamesOfDays.try_emplace(row->dayOfWeek.DateText(), game).first->second, game);
    }
  }

  void LiveADay() {
    if (Gold() < 500) {  // a few good runs, that nobody needs to watch
      Player().unlocks->AddGoldToVevozo(1000);
      // The books must hear of the same amount, or the next comparison would find 1000 too many.
      books.AddGold(1000);
      ShopMenuController::OnUpdateCurrencyUI.Raise();
    }
    for (const char* name :
         {"row/weekly", "ChallengesMenu/play", "WeeklyMenu/play", "ChallengesDetailMenu/play"})
      player.Want(name);
    // On the last day of the week the six days before it are won elsewhere, so that this day alone
    // decides whether the week is paid.
    if (LocalDay().DayOfWeek() == 0)
      for (int back = 1; back < 7; ++back) WinOnTablet(LocalDay().AddDays(-back));
    for (int step = 0; step < 60; ++step) {
      if (step % 20 == 0) PlayFirstGamesOfChallenges();
      Disturb();
      // Compared after the disturbance and again after the step, so a failure shows which of the
      // two caused it.
      ASSERT_EQ(books.Compare(), "") << player.log;
      Step();
      if (step % 3 == 0) EXPECT_EQ(FindOldTexts(), "") << player.log;
      ASSERT_EQ(books.Compare(), "") << player.log;
      CompareGamesOfDays();
      // A failed ASSERT leaves only the helper it stands in, so the day has to look for it here
      // and stop.
      if (HasFatalFailure() || Errors() != "") FAIL() << Errors() << "\n" << player.log;
    }
    if (random.Next(3) == 0 && !GameController::Instance) WinAndFallAsleep();
  }
  // Whatever he has won is his in the end.
  void LookForWhatIsLeft() {
    now = now.AddDays(7);
    SetClock();
    server.SetTrouble(Trouble::None);
    KillAndStartAgain();
    books.Restart();
    // The second round opens both menus again, when the rewards have already been paid: nothing
    // may be paid twice.
    for (int i = 0; i < 2; ++i) {
      Create<ChallengesMenuController>("ChallengesMenu")->Display();
      Create<WeeklyMenuController>("WeeklyMenu")->Display();
      for (int second = 0; second < 60; ++second) {
        Wait(1);
        ASSERT_EQ(books.Compare(), "") << player.log;
      }
    }
    EXPECT_EQ(books.PaidWeeks(), CountWonWeeks()) << player.log;
  }

  void Disturb() {
    // Seven of the thirty numbers do something, so about three steps in four go undisturbed. The
    // network's return has two numbers and its trouble one, so the server is well more often than
    // ill.
    switch (random.Next(30)) {
      case 0:
        player.log += "back\n";
        return Input::PressBack();
      case 1:
        player.log += "killed\n";
        KillAndStartAgain();
        return books.Restart();
      case 2:
        player.log += "puts the phone away for some hours, or a day\n";
        Loop::Pause();
        now = now.AddSeconds(3600 * (1 + random.Next(30)));
        SetClock();
        return Loop::Resume();
      case 3: {
        const List<std::string> scripts{"", "Register", "Complete", "Remove", "Leaderboard", "generate_204"};
        const Trouble trouble = Trouble(random.Next(int(Trouble::NoConnection) + 1));
        const std::string script = scripts[random.Next(scripts.Count())];  // or all of them
        player.log += "the server's trouble: " + std::to_string(int(trouble)) + " " + script + "\n";
        isServerIll = true;
        return server.SetTrouble(trouble, script);
      }
      case 4:
        player.log += "has another opinion of advertisements and of the store\n";
        ads->nextEnd = random.Next(3) ? AdsService::Notice::Rewarded : AdsService::Notice::Closed;
        store->nextEnd = random.Next(3) ? StoreService::State::Purchased : StoreService::State::Cancelled;
        return;
      case 5:
      case 6:
        player.log += "the network is back\n";
        isServerIll = false;
        return server.SetTrouble(Trouble::None);
    }
  }
  void SetClock() {
    // One time in five he has travelled, to a zone from -12 to 12; otherwise he stays where he
    // was.
    zone = random.Next(5) == 0 ? random.Next(25) - 12 : zone;
    player.log += LocalDay().Text() + "\n";
    DateTime::SetTestTime(now, zone);
  }

  CuriousPlayer player;
  // Built with the player's log, so player has to be declared before it.
  Bookkeeper books{player.log};
  SeededRandom random;
  DateTime now = firstMorning;
  int zone = 1;
  bool isServerIll = false;
  int rankedGames = 0;
  float stillFor = 0;
  std::map<std::string, std::string> gamesOfDays;
};

TEST_P(MonthTest, NothingIsLostAndNothingStandsStill) {
  SetClock();
  KillAndStartAgain();
  books.Begin();
  const DateTime end = now.AddDays(30);
  // Some take longer until they find the day's game and the server is well.
  for (int day = 0; now < end || (rankedGames == 0 && day < 300); ++day) {
    SCOPED_TRACE(LocalDay().Text());
    LiveADay();
    if (HasFatalFailure()) return;
    // He gets up the next day at some half hour between 6:30 and 21:30, before the zone is added.
    now = now.Date().AddDays(1).AddSeconds(3600 * (6 + random.Next(16)) + 1800);
    SetClock();
  }
  EXPECT_GT(rankedGames, 0) << player.log;
  LookForWhatIsLeft();
}
// Other months, or once more the one that failed as number 100: FROM=100 ./test MonthTest
int FirstSeed() { return Wanted("FROM", 1); }
// Four months with seeds in a row: 1 to 4 by default, and 100 to 103 with FROM=100.
INSTANTIATE_TEST_SUITE_P(Seed, MonthTest, testing::Range(FirstSeed(), FirstSeed() + 4));

}  // namespace
