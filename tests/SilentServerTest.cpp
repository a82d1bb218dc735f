#include <gtest/gtest.h>

#include <set>

#include "app/Alert.h"
#include "app/LoadManager.h"
#include "app/WaitOverlay.h"
#include "gamedata/DailyDate.h"
#include "live/CrossPromoUIController.h"
#include "live/DailyQuestMenuController.h"
#include "live/HighscoreMenuController.h"
#include "live/challenges/ChallengesMenuController.h"
#include "live/weekly/WeeklyItemController.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyMenuController.h"
#include "mainmenu/MainController.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/DailyResultData.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "standins/StandIns.h"
#include "support/RunFixture.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/DailyResultMenuController.h"
#include "table/daily/UsernameMenuController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/DebugMenuController.h"
#include "table/screens/PauseMenuController.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/RunMenu.h"
#include "table/screens/UIController.h"
#include "tutorial/TutorialBubbleMenuController.h"

// A server that takes every question and never answers. Whatever the player has opened or pressed, he can
// leave it at once, and what needs no server goes on.
namespace {

using Trouble = ServerStandIn::Trouble;

// The set-up is in the constructor, after the bases and `today` are ready. Its order counts: the
// date and the player's state come first, then the managers work out schedule and quests from
// them, and only then is the main scene loaded.
struct SilentServerTest : testing::Test, StandIns, RunFixture {
  // Rows of the week count from Monday as 0, so today is row 2 and `today.AddDays(-2)` is the
  // Monday of row 0.
  const DateTime today = DateTime::Of(2026, 9, 16, 12);  // a Wednesday

  SilentServerTest() {
    DateTime::SetTestTime(today);
    BeRegularGuest();
    WeeklyRewardData::StoreWeekOf(today);
    Player().unlocks->unlockedHeroes = ValuesOf<HeroName>();
    // The sums in the tests start from these 1000 gold: a day leaves 750, a new try at a lost day
    // leaves 700.
    Player().unlocks->pouchState =
        New<EconomyData::PouchState>(EconomyData::PouchLevel::Level3_Expensive, 1000);
    Player().unlocks->dailyQuestsUnlocked = true;
    server.players = 5;
    DailyGameManager::Instance->UpdateSchedule();
    DailyQuestManager::Instance->UpdateQuests();
    Wait(2);
    Scenes::Load("MainScene");
    Wait(2);
    // The bubble needn't be there, so its absence is no failure. If it is, it goes before a test
    // opens its own menu.
    if (const auto hint = FindComponent<TutorialBubbleMenuController>()) Press(hint->object);
    Wait(1);
  }
  // A test whose own checks all pass still fails here if an error was gathered on the way.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  // The server was told how that day's lost game ended, but its answer got lost.
  static void MissThanksFor(const DateTime& day) {
    const Held<DailyResultData> result = New<DailyResultData>();
    result->date = WriteDailyDate(day);
    Records().untoldDailyResults.Add(result);
  }
  // Clicks the button itself instead of pressing its object, so the row needn't be scrolled into
  // view. The week must have at least one row.
  bool CanPlayMonday() {
    const Ref<SceneObject> week = Open<WeeklyMenuController>("WeeklyMenu");
    Wait(1.5f);
    Day(week, 0)->playButton->Click();
    Wait(1);
    return WaitForPlay();
  }
  // Puts the player's finished game into that day's ranking. His older row goes first, so a second
  // call for the same day replaces the result and doesn't add another; the other players' rows
  // stay.
  void HavePlayed(const DateTime& day, bool isWin) {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = "me";
    row->hasCompletedGame = true;
    row->isWin = isWin;
    server.Ranking(day).RemoveAll([](const Held<DailyHighscore>& other) { return other->userid == "me"; });
    server.Ranking(day).Add(row);
  }
  // Gives an empty reference when the week has too few rows, which `pressDay` checks before it
  // clicks.
  static Ref<WeeklyItemController> Day(const Ref<SceneObject>& week, int day) {
    const auto rows = week->GetAllBelow<WeeklyItemController>();
    return rows.Count() > day ? rows[day] : Ref<WeeklyItemController>();
  }

  // Each menu as the player opens it, and what he presses there.
  template <class T, class... A>
  static Ref<SceneObject> Open(const char* name, A... with) {
    // Returns the scene object and not the controller, so that menus of different types fit the
    // one signature of `Visit::open`. The extra arguments go to Display, such as `today` for a
    // day's ranking.
    const Ref<T> menu = Create<T>(name);
    menu->Display(with...);
    return menu->object;
  }
  // A button that is missing or hidden is passed over without a failure, because a silent server
  // may leave a menu without it.
  void PressButton(const Ref<Button>& button) {
    if (button && button->object->IsActive()) Press(button->object);
  }
  // `use` stays empty for menus that are only opened and left again, so it has to be tested before
  // it is called.
  struct Visit {
    const char* name;
    std::function<Ref<SceneObject>()> open;
    std::function<void(const Ref<SceneObject>&)> use = {};
  };
  // `open` runs again for each script that is silenced, so an entry that needs a special record
  // sets it there, just before the menu is created.
  List<Visit> Visits() {
    // The inner function is called long after `pressDay` has returned, so it keeps its own copy of
    // `day`.
    const auto pressDay = [this](int day) {
      return [this, day](const Ref<SceneObject>& week) {
        if (const auto row = Day(week, day)) row->playButton->Click();  // he has scrolled to it
        Wait(1.2f);
        // A lost day asks for its price first. Choice 1 pays with the pouch's gold, as
        // ANewTryIsPaidOnce shows.
        if (const auto price = FindComponent<CurrencySelectionMenuController>()) price->SelectCurrency(1);
      };
    };
    const auto openWeek = [] { return Open<WeeklyMenuController>("WeeklyMenu"); };
    return {
        {"the week", openWeek},
        {"a new week",
         [openWeek] {
           // Makes the stored week differ from the present one before the menu looks at it.
           --Records().currentWeekly;
           return openWeek();
         }},
        {"today's game", openWeek, pressDay(2)},
        {"a lost day", openWeek, pressDay(0)},
        {"the week's ranking", [] { return Open<WeeklyLeaderboardMenuController>("WeeklyLeaderboardMenu"); },
         [this](const Ref<SceneObject>& menu) {
           PressButton(menu->Get<WeeklyLeaderboardMenuController>()->weeklyButton);
         }},
        {"a day's ranking", [this] { return Open<DailyResultMenuController>("DailyResultMenu", today); },
         [this](const Ref<SceneObject>& menu) {
           PressButton(menu->Get<DailyResultMenuController>()->dateButton);
         }},
        {"the challenges", [] { return Open<ChallengesMenuController>("ChallengesMenu"); }},
        {"the quests", [] { return Open<DailyQuestMenuController>("DailyQuestMenu"); }},
        {"a new day's quests",
         [] {
           // Yesterday, seen from the fixture's date, so the saved quests are out of date when the
           // menu opens.
           Records().currentDailyQuestDateString = "2026-09-15";
           return Open<DailyQuestMenuController>("DailyQuestMenu");
         }},
        {"all players' scores", [] { return Open<HighscoreMenuController>("HighscoreMenu"); }},
        {"the first name",
         [] {
           using Type = UsernameMenuController::UserNameMenuType;
           return Open<UsernameMenuController>("UsernameMenu", Type::setup);
         },
         [this](const Ref<SceneObject>& menu) {
           PressButton(menu->Get<UsernameMenuController>()->okButton);
         }},
        {"our other tables", [] { return Open<CrossPromoUIController>("CrossPromoUI"); }}};
  }

  // He has pressed something. A second later the wait's cross and the menu's own let him out.
  void Leave(const Ref<SceneObject>& menu) {
    // The overlay needn't have come up, so its cross is pressed only if it is there. Either way it
    // must be gone 2 seconds after the last press, 1.2 and 0.8.
    Wait(1.2f);
    if (WaitOverlay::IsUp()) Press(LoadManager::Instance->cross->object);
    Wait(0.8f);
    EXPECT_FALSE(WaitOverlay::IsUp()) << "he is locked in";
    // A game that has begun leaves no menu to close. The caller sees the same condition and goes
    // back to the main scene.
    if (HasGameBegun()) return;
    if (menu) Press(menu->FindBelow("close"));
    Wait(1.5f);
    // The reference turns empty when its object is destroyed, which is how the closing is noticed.
    EXPECT_FALSE(menu) << "its cross doesn't answer";
    TidyUp();
  }
  // A load under way counts as well: the scene is still MainScene then, but `canLoad` is already
  // false.
  static bool HasGameBegun() { return Scenes::Current() != "MainScene" || !LoadManager::Instance->canLoad; }
  void TidyUp() {  // what a menu opens when it closes
    // The main scene is loaded anew only after a game, so a menu left here would still be open in
    // the next round.
    for (const Ref<Menu>& menu : MainController::Instance->menuUIAnchor->GetAllBelow<Menu>())
      Destroy(menu->object);
    Wait(0.1f);
  }
};

// Each visit is made once with a server that answers, to learn which scripts it asks, and then
// once for each of these with only that script silent. A question added to a menu is therefore
// tested without being listed here.
TEST_F(SilentServerTest, EveryMenuCanBeLeftAtEachQuestion) {
  for (const Visit& visit : Visits()) {
    SCOPED_TRACE(visit.name);
    // One round. It first undoes what the round before may have changed: today is unplayed, Monday
    // is lost, no day is saved or paid, and the pouch is full again.
    const auto go = [&](const std::string& silent) {
      SCOPED_TRACE("silent: " + silent);
      server.Ranking(today).RemoveAll([](const Held<DailyHighscore>& row) { return row->userid == "me"; });
      HavePlayed(today.AddDays(-2), false);
      Records().activeSaveGames.Clear();
      Records().paidDailyGames.Clear();
      Player().unlocks->pouchState->currentFill = 1000;
      server.SetTrouble(Trouble::None);
      // An empty name stands for the round in which the whole server answers.
      if (!silent.empty()) server.SetTrouble(Trouble::Silent, silent);
      // Only this visit's questions should be in the list. After `go("")` it must be read before
      // the next round clears it.
      server.asked.Clear();
      const Ref<SceneObject> menu = visit.open();
      Wait(1.5f);
      if (visit.use && menu) visit.use(menu);
      // Answers lead to further questions, and these need time to be asked and noted too.
      if (silent.empty()) Wait(3);
      Leave(menu);
      // Leaves only the round, not the test. The rest is for rounds that ended in a game.
      if (!HasGameBegun()) return;
      Wait(1);
      Scenes::Load("MainScene");
      Wait(2);
    };
    go("");
    std::set<std::string> scripts;
    for (const WebRequest::Question& question : server.asked)
      scripts.insert(question.address.substr(question.address.find('/', 8)));
    for (const std::string& script : scripts) go(script);
  }
}

// Today's game is begun while the server answers and left by loading the main scene. With every
// question unanswered, the button must still lead back into it.
TEST_F(SilentServerTest, ASavedDayGoesOn) {
  Start(DailyGameManager::Instance, DailyGameManager::Instance->CoStartDailyGameForDate(today, {}));
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  Scenes::Load("MainScene");
  Wait(2);
  server.SetTrouble(Trouble::Silent);
  DailyGameManager::Instance->isDateTrusted = false;  // the app has begun in a tunnel
  const Ref<SceneObject> week = Open<WeeklyMenuController>("WeeklyMenu");
  Wait(1.5f);
  Press(Day(week, 2)->playButton->object);
  Wait(1);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_TRUE(IsDaily());
}

// Whoever loses his patience pays once, and the day is his.
TEST_F(SilentServerTest, ADayIsPaidOnce) {
  // Reads the pouch anew at each call, so it can be used before and after a payment.
  const auto gold = [] { return Player().unlocks->pouchState->currentFill; };
  server.SetTrouble(Trouble::Late, "RegisterDailyGame");
  const Ref<SceneObject> week = Open<WeeklyMenuController>("WeeklyMenu");
  Wait(1.5f);
  const Ref<WeeklyItemController> row = Day(week, 2);
  // He presses and gives up twice, each time before the late answer is there, so nothing may be
  // taken yet.
  for (int i = 0; i < 2; ++i) {
    Press(row->playButton->object);
    Wait(1.5f);
    Press(LoadManager::Instance->cross->object);
    Wait(0.5f);
    EXPECT_EQ(gold(), 1000);
  }
  // By now the answers to both presses have come. One payment of 250 leaves 750; two would leave
  // 500.
  Wait(6);
  EXPECT_EQ(gold(), 750);
  EXPECT_EQ(row->playButtonText->GetText(), Localization::Get("button.continue"));
  Player().unlocks->pouchState->currentFill = 0;  // spent elsewhere
  Press(row->playButton->object);
  Wait(6);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_TRUE(IsDaily());
}

// Today is lost, so a price is asked, and he gives up after choosing it. The late answer takes 300
// once, the button no longer names that price, and the next press starts the day with an empty
// pouch.
TEST_F(SilentServerTest, ANewTryIsPaidOnce) {
  HavePlayed(today, false);
  server.SetTrouble(Trouble::Late, "RemoveDailyGame");
  const Ref<SceneObject> week = Open<WeeklyMenuController>("WeeklyMenu");
  Wait(1.5f);
  const Ref<WeeklyItemController> row = Day(week, 2);
  Press(row->playButton->object);
  Wait(1.2f);
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(1);
  Wait(1.5f);
  Press(LoadManager::Instance->cross->object);
  Wait(6);
  EXPECT_EQ(Player().unlocks->pouchState->currentFill, 700);
  EXPECT_EQ(row->playButtonText->GetText().find("300"), std::string::npos) << row->playButtonText->GetText();
  Player().unlocks->pouchState->currentFill = 0;
  Press(row->playButton->object);
  Wait(6);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_TRUE(IsDaily());
}

// The day costs 250, but only 100 are left when the answer comes. The pouch must end at 0 and not
// at -150.
TEST_F(SilentServerTest, NobodyOwesWhatHeHasSpentMeanwhile) {
  server.SetTrouble(Trouble::Late, "RegisterDailyGame");
  const Ref<SceneObject> week = Open<WeeklyMenuController>("WeeklyMenu");
  Wait(1.5f);
  Press(Day(week, 2)->playButton->object);
  Wait(1.5f);
  Press(LoadManager::Instance->cross->object);
  Player().unlocks->pouchState->currentFill = 100;
  Wait(6);
  EXPECT_EQ(Player().unlocks->pouchState->currentFill, 0);
}

TEST_F(SilentServerTest, ADayThatIsPlayedAgainKeepsItsButton) {
  const auto gold = [] { return Player().unlocks->pouchState->currentFill; };
  const DateTime monday = today.AddDays(-2);
  const auto restart = [monday] {
    DailyGameManager& daily = *DailyGameManager::Instance;
    // The payment is handed over as a function, so gold goes only when the manager calls it. Once
    // makes 1000 into 700; a call in both rounds would leave 400.
    Start(&daily,
          daily.CoRestartDailyGameForDate(monday, [] { Player().unlocks->RemoveGoldFromVevozo(300); }));
  };
  HavePlayed(monday, false);
  MissThanksFor(monday);
  server.SetTrouble(Trouble::Refusal, "RegisterDailyGame");
  for (int i = 0; i < 2; ++i) {  // the second time there is no row left to be removed
    restart();
    Wait(1);
    EXPECT_EQ(gold(), 700);
  }
  Player().unlocks->unlockedHeroes.Clear();
  server.SetTrouble(Trouble::None);
  EXPECT_TRUE(CanPlayMonday());
  EXPECT_EQ(gold(), 700);
}

// The server took the lost game and removed it again, but both times its answer got lost.
TEST_F(SilentServerTest, ADayThatTheServerHasForgottenCanBePlayed) {
  // Nothing is paid here, as the payment is empty. What counts is that a result still untold and a
  // failed restart don't keep Monday shut once the server answers again.
  const DateTime monday = today.AddDays(-2);
  MissThanksFor(monday);
  server.SetTrouble(Trouble::NoConnection);
  Start(DailyGameManager::Instance, DailyGameManager::Instance->CoRestartDailyGameForDate(monday, {}));
  Wait(1);
  server.SetTrouble(Trouble::None);
  EXPECT_TRUE(CanPlayMonday());
}

TEST_F(SilentServerTest, AWonWeekCountsThoughItsLastResultIsLeft) {
  // Monday to Sunday, -2 to 4, all won except today. The replay that follows wins the missing day
  // and so completes the week.
  for (int day = -2; day < 5; ++day) HavePlayed(today.AddDays(day), day != 0);
  DailyGameManager::Instance->Replay(today);
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  server.SetTrouble(Trouble::Late);
  RunMenu::isTestThePlayer = true;
  Start(GameController::Instance, Game().CoGameOver(true));
  Wait(4);
  // He leaves the result while the answers are still on their way. The main scene must come at
  // once, and the reward later without him.
  Press(FindComponent<ResultMenuController>()->quitButton->object);
  Wait(0.5f);
  EXPECT_EQ(Scenes::Current(), "MainScene");
  const GeneralSaveData& records = Records();
  EXPECT_FALSE(records.hasClaimedWeeklyReward);
  Wait(15);
  EXPECT_TRUE(records.hasClaimedWeeklyReward);
  EXPECT_TRUE(Player().unlocks->achievementSets.Any([](const Held<AchievementSetData>& set) {
    return set->achievements.Any([](const Held<AchievementData>& achievement) {
      return achievement->achievementName == AchievementData::AchievementName::achievement21 &&
             achievement->isCompleted;
    });
  }));
}

// Tries both ways a report can fail. With a silent server he gives up by the cross, and no alert
// may follow; without a connection an alert comes and is closed by its first button. The pause
// menu must then still lead back into the run.
TEST_F(SilentServerTest, AReportHoldsNobody) {
  Begin();
  server.SetTrouble(Trouble::Silent);
  Hud().Pause();
  Wait(1.5f);
  const Ref<PauseMenuController> pause = FindComponent<PauseMenuController>();
  pause->SendDebugLog();
  Wait(1.2f);
  Press(LoadManager::Instance->cross->object);
  Wait(0.5f);
  EXPECT_FALSE(FindComponent<Alert>());
  server.SetTrouble(Trouble::NoConnection);
  pause->SendDebugLog();
  Wait(1.2f);
  Press(FindComponent<Alert>()->buttons.First()->object);
  Wait(0.5f);
  Press(pause->continueButton->object);
  Wait(1);
  EXPECT_FALSE(pause);
  EXPECT_TRUE(Game().canPlay);
}

}  // namespace
