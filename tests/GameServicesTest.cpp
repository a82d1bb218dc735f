/*
 * Drives GameServiceManager and the highscore menu against game services and a server that the
 * tests control, so that sign-in, refusals, silence and a lost network can be brought about at
 * will. Scores go through Submit into the manager and end on a leaderboard or in the player's save
 * data, where they wait. The menu reads the same leaderboards. Most helpers run the loop for a
 * while after acting, because answers arrive over time.
 */
#include <gtest/gtest.h>

#include "app/AndroidBackButtonController.h"
#include "live/HighscoreMenuController.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"
#include "playerdata/HighscoreData.h"
#include "playerdata/HighscoreSynchData.h"
#include "services/GameServiceManager.h"
#include "standins/GameServicesStandIn.h"
#include "standins/ServerStandIn.h"
#include "support/PlayerFixture.h"
#include "table/screens/ResultMenuItemController.h"

// The player's account with the phone's game services, and the menu of everybody's scores.
namespace {

using Mode = GameMode::Mode;

struct Account {  // there before the managers
  ServerStandIn server;
  Held<GameServicesStandIn> games = New<GameServicesStandIn>();
  Account() { Services::games = games; }
};

// The order of the bases matters: Account sets Services::games before PlayerFixture is built, and
// the members below are set last, when the manager's Instance must already exist.
struct GameServicesTest : testing::Test, Account, PlayerFixture {
  GameServiceManager& manager = *GameServiceManager::Instance;
  // A reference into the save data, so the tests see at once what the manager adds or removes.
  List<Held<HighscoreSynchData>>& waiting = player.generalSaveData->highscoreSynchData;
  const std::string board = "highscoreexpert";

  void SignIn() {
    games->SignIn();
    Loop::Play(0.2f);
  }
  void Submit(int64_t score, int difficulty = 3) {
    const Held<HighscoreData> run = New<HighscoreData>();
    run->gameMode = New<GameMode>(Mode::expert, GameMode::ModeVariant::normal);
    run->score = score;
    run->heroName = HeroData::HeroName::Dwarf;
    run->difficulty = difficulty;
    manager.SubmitScore(score, run, board, false);
    Loop::Play(0.2f);
  }
  std::string WaitingScores() const {
    std::string all;
    for (const Held<HighscoreSynchData>& one : waiting) all += one->score + " ";
    return all;
  }
  // The scene is loaded anew, so a menu from an earlier call must not be used afterwards.
  Ref<HighscoreMenuController> OpenMenu() {
    Scenes::Load("MainScene");
    Loop::Play(1.5f);
    const Ref<HighscoreMenuController> menu = Create<HighscoreMenuController>("HighscoreMenu");
    menu->Display();
    Loop::Play(2);
    return menu;
  }
  static bool Shows(const Ref<Text>& text, const char* term) {
    return text->GetText() == Localization::Get(term);
  }
};

TEST_F(GameServicesTest, ARunIsPackedIntoOneNumber) {
  // 2147483648 + 3 * 16777216 + 1234 * 128 + 2: a fixed mark, then difficulty, score and hero. The
  // highest score, 99999 * 128 = 12799872, stays below one step of difficulty, so the parts don't
  // run into each other.
  EXPECT_EQ(GameServiceManager::Encode(1234, 3, 2), 2197973250);
  EXPECT_EQ(GameServiceManager::Encode(99999, 99, 99), 3821228003);
  for (const auto& [score, difficulty, hero] :
       {std::tuple(int64_t(100000), 0, 0), std::tuple(int64_t(-1), 0, 0), std::tuple(int64_t(1), 100, 0),
        std::tuple(int64_t(1), 1, -1)})
    EXPECT_THROW(GameServiceManager::Encode(score, difficulty, hero), std::out_of_range);
  const struct {
    int64_t packed;
    int score, difficulty, hero;
  } cases[] = {{2197973250, 1234, 3, 2},
               {2147483648 + 100 * 16777216LL + 128, 0, 0, 0},  // difficulty 100
               {2197973250 - 2147483648, 0, 0, 0}};             // an earlier layout
  for (const auto& [packed, score, difficulty, hero] : cases) {
    // A number without the mark, or with a part out of range, is read as three zeros and doesn't
    // throw.
    int read[3];
    GameServiceManager::Decode(packed, read[0], read[1], read[2]);
    EXPECT_EQ(std::tuple(read[0], read[1], read[2]), std::tuple(score, difficulty, hero)) << packed;
  }
}

TEST_F(GameServicesTest, AScoreThatCantBeToldWaitsForTheNextSignIn) {
  Submit(50);
  Submit(80, 2);  // worth less
  Submit(70);
  Submit(60);
  // The best of the four is left. The 80 loses although it is higher, since one step of difficulty
  // outweighs any score.
  EXPECT_EQ(WaitingScores(), "70 ");
  Submit(200000);
  EXPECT_EQ(WaitingScores(), "70 ") << "no leaderboard takes it";

  for (const char* const score : {"many", "5"}) {  // damaged ones are taken out on the way
    waiting.Add(New<HighscoreSynchData>());
    waiting.Last()->leaderBoardType = "highscoreclassic";
    waiting.Last()->score = score;
    waiting.Last()->highscoreData = "null";
  }
  SignIn();
  // The damaged entries are gone, one without a number and one without its run. The 70 stays in
  // the list even though the leaderboard has it now.
  EXPECT_EQ(WaitingScores(), "70 ");
  ASSERT_EQ(games->Leaderboard(board).Count(), 1);
  EXPECT_EQ(games->Leaderboard(board)[0].value, GameServiceManager::Encode(70, 3, 2));

  games->error = "quota";
  Submit(90);
  EXPECT_EQ(WaitingScores(), "90 ");
  games->error = "";
  // A lost network counts like a refusal by the services: the better score takes the place of the
  // one that waits.
  server.SetNetwork(false);
  Submit(95);
  EXPECT_EQ(WaitingScores(), "95 ");
}

TEST_F(GameServicesTest, SigningInTellsEarnedSetsAndOutIsRemembered) {
  unlocks->achievementSets[0]->isUnlocked = unlocks->achievementSets[2]->isUnlocked = true;
  games->achievements = {"AchievementSet1"};
  manager.AutoLogin();
  Loop::Play(0.2f);
  EXPECT_TRUE(games->isSignedIn);
  // Sets 0 and 2 are earned, which are called 1 and 3 there. The first was known already and isn't
  // added twice.
  EXPECT_EQ(games->achievements, (List<std::string>{"AchievementSet1", "AchievementSet3"}));
  manager.ToggleLogin(true);
  // After signing out by hand, the automatic sign-in must do nothing; the next toggle brings the
  // player back.
  manager.AutoLogin();
  Loop::Play(0.2f);
  EXPECT_FALSE(games->isSignedIn);
  manager.ToggleLogin(true);
  Loop::Play(0.2f);
  EXPECT_TRUE(games->isSignedIn);
  games->SignOut();
  games->error = "refused - 7";
  manager.AutoLogin();
  Loop::Play(0.2f);
  EXPECT_TRUE(Preferences::Game().GetBool("autoLoginIsDisabled"));
}

// ---------------------------------------------------------------- the menu

TEST_F(GameServicesTest, TheMenuShowsAModeAtATime) {
  using enum GameMode::Mode;
  games->isSignedIn = true;
  games->leaderboards["highscoreclassic"] = {{"a", "Ann", GameServiceManager::Encode(90, 0, 0), 0},
                                             {"b", "Ben", 128 * 80, 0},  // an earlier layout
                                             {"me", "Brin", GameServiceManager::Encode(70, 0, 0), 0}};
  const Ref<HighscoreMenuController> menu = OpenMenu();
  EXPECT_EQ(menu->currentLoadedMode, classic);
  // Ben's 10240 lacks the mark of the present layout, so his row is dropped and Brin moves up from
  // third to second.
  ASSERT_EQ(menu->resultItems.Count(), 2);
  EXPECT_EQ(menu->resultItems[1]->rankText->GetText(), "2.");
  EXPECT_EQ(menu->PlayerResultItem->rankText->GetText(), "2.");

  // Answers are held back until Answer is called, which keeps the menu loading while the buttons
  // are pressed.
  games->isSilent = true;
  Press(menu->previousButton->object);
  Press(menu->previousButton->object);  // the first still loads
  // One step back from classic. Had the second press counted, the menu would stand one mode
  // further.
  EXPECT_EQ(menu->currentLoadedMode, expert);
  EXPECT_TRUE(Shows(menu->loadText, "error.loading"));
  EXPECT_EQ(menu->resultItems.Count(), 0);
  games->Answer();
  Loop::Play(0.2f);
  EXPECT_TRUE(Shows(menu->loadText, "error.highscoreempty"));
  EXPECT_FALSE(menu->playerLoadText->object->IsActive()) << "one or the other";
  Press(menu->nextButton->object);
  EXPECT_EQ(menu->currentLoadedMode, classic);

  Loop::Play(0.2f);
  Press(menu->slider->object);  // its middle
  // The slider and the arrows share one position, so the next arrow starts from the mode chosen
  // here.
  EXPECT_EQ(menu->currentLoadedMode, standardDraft);
  Loop::Play(0.2f);
  Press(menu->nextButton->object);
  EXPECT_EQ(menu->currentLoadedMode, standardConstructed) << "the arrows go on from there";
}

TEST_F(GameServicesTest, TheMenuSignsInAndSaysWhenThatFails) {
  games->players = 3;
  // Opening the menu signs in even when the automatic sign-in is switched off.
  Preferences::Game().SetBool("autoLoginIsDisabled", true);
  Ref<HighscoreMenuController> menu = OpenMenu();
  EXPECT_EQ(menu->resultItems.Count(), 3);
  EXPECT_TRUE(Shows(menu->playerLoadText, "error.noscore"));
  games->SignOut();
  games->isSilent = true;
  menu = OpenMenu();
  EXPECT_TRUE(Shows(menu->loadText, "error.loading"));
  // The status changes while nobody is signed in, which ends the wait with a failure instead of
  // leaving "loading" on the screen.
  games->onStatusChanged.Raise("");  // he has put the question away
  EXPECT_TRUE(Shows(menu->loadText, "error.authFailed"));
  Services::games = New<GameServices>();  // a phone without them
  menu = OpenMenu();
  EXPECT_TRUE(Shows(menu->loadText, "error.highscoreempty"));
}

}  // namespace
