#include <gtest/gtest.h>

#include "table/screens/CurrencySelectionMenuController.h"
#include "app/Alert.h"
#include "debug/CollectionOwner.h"
#include "gamedata/DailyDate.h"
#include "live/challenges/ChallengesBareBoneDraftMenuController.h"
#include "live/challenges/ChallengesDetailMenuController.h"
#include "live/challenges/ChallengesMenuController.h"
#include "live/challenges/ChallengesMenuItemController.h"
#include "live/challenges/ChallengesOverviewItemController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "live/challenges/ChallengesResultMenuController.h"
#include "mainmenu/MainController.h"
#include "online/VersionChecker.h"
#include "platform/base/DateTime.h"
#include "platform/base/Files.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "runsetup/SaveGameMenuController.h"
#include "standins/ServerStandIn.h"
#include "support/RunFixture.h"
#include "table/board/Card.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialManager.h"

namespace {

using Type = ChallengeTypeData::ChallengeType;

// A reference into the player's pouch, so tests can set the balance as well as read it. An
// assignment here goes straight to the number; where a label must follow the change while a menu
// is open, the tests use AddGoldToVevozo instead.
int& Gold() { return Player().unlocks->pouchState->currentFill; }
// The saved list itself and not a copy, so it shows at once what a menu or the manager has added
// or removed. A handle taken from it earlier can be compared later, to see whether a challenge was
// kept or replaced.
List<Held<ChallengeData>>& Challenges() { return Records().challenges; }

// Puts the player into a state in which a tap on a menu leads straight on: tutorials count as
// seen, consent is given, and there is gold for several fees. Tests that need another balance set
// it themselves, right before the step they measure.
struct ChallengesTest : testing::Test, RunFixture {
  ChallengesTest() {
    RunMenu::isTestThePlayer = true;
    OwnShareOfCollection(0.5f);
    Player().unlocks->unlockedHeroes = {HeroName::Imp};
    TutorialData& taught = *Records().tutorialData;
    // With these marked as shown, no tutorial has to be played through before the buttons the
    // tests press.
    taught.hasShownChestTutorial = taught.hasShownCrateTutorial = taught.hasShownCursedGoldTutorial =
        taught.hasShownMonsterInHandTutorial = true;
    taught.staleGameStateTutorialShownAmount = 3;
    Records().hasGivenPrivacyConsent = true;
    Gold() = 5000;
  }
  // A test whose expectations hold fails all the same if errors were reported while it ran.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  // The clock of a day on which that kind is on.
  void GoToDayOf(Type type, int after = 40) {
    // The calendar is generated for 2026 and searched for a day later than the given one. Days
    // count from 1, so entry 41 becomes January 1 plus 40 days, which is February 10. Noon keeps
    // the clock twelve hours from midnight on both sides, so a test's waiting doesn't slip into
    // another day. The manager's own date is set too, for tests that use it before any menu has
    // been opened.
    ChallengesManager& manager = *ChallengesManager::Instance;
    manager.Generate(DateTime::Of(2026, 1, 1));
    const ChallengeTypeData entry = manager.challengeTypes.Find(
        [&](const ChallengeTypeData& each) { return each.dayOfYear > after && each.challengeType == type; });
    DateTime::SetTestTime(DateTime::Of(2026, 1, 1, 12).AddDays(entry.dayOfYear - 1));
    manager.currentDate = DateTime::Now();
  }
  template <class T>
  Ref<T> WaitFor(float seconds = 60) {
    // Looks every half second and stops early once the component exists. When the time runs out
    // the result is an empty reference, so callers assert on it.
    for (float waited = 0; waited < seconds && !FindComponent<T>(); waited += 0.5f) Wait(0.5f);
    Wait(2);  // it slides in
    return FindComponent<T>();
  }
  template <class T>
  void Tap(const Ref<T>& button) {
    // The short wait gives the press frames in which to act. Tests about double taps call Click or
    // the menu's method right afterwards, while the first tap is still being carried out.
    Press(button->object);
    Wait(0.2f);
  }
  void OpenChallenge(Type type) {
    // Loading the scene anew makes this work from a running game as well as from another menu. It
    // also sends the player through the weekly button again, which is where tests expect outdated
    // challenges and runs to be cleared away.
    Scenes::Load("MainScene");
    Wait(4);
    Tap(MainController::Instance->weeklyButton);
    Wait(3);
    for (const auto& row :
         FindComponent<ChallengesMenuController>()->object->GetAllBelow<ChallengesMenuItemController>())
      if (row->challengeType == type) Tap(row->playButton);
    Wait(3);
  }
  // Writes a run that holds no more than its mode and version, which is enough for the menus to
  // find it. The version has to be the present one, because a run of another version is dropped
  // when the challenge is opened. The returned mode is the key for asking later whether the save
  // still exists.
  Held<GameMode> LeaveRunIn(const ChallengeData& challenge) {
    const Held<GameState> run = New<GameState>();
    run->gameMode = ChallengesManager::ModeOf(challenge);
    run->gameSaveData = New<GameSaveData>();
    run->gameSaveData->version = VersionChecker::GetGameVersion();
    Player().CreateSaveWithActiveGame(run);
    return run->gameMode;
  }
  Ref<ChallengesProgressItemController> Progress() {
    return FindComponent<ChallengesProgressItemController>();
  }
  void GoOnWithSavedRun() {
    Tap(Progress()->playButton);
    Wait(2);
    // A saved run isn't entered directly: the play button first brings up a question. The
    // assertion leaves this helper only, so the test goes on after a failure here.
    const Ref<SceneObject> question = FindByName("SaveGameMenu");
    ASSERT_TRUE(question);
    Press(question->FindBelow("continue"));
    Wait(6);
  }
  void EndGame(bool isWin) {
    // The game-over routine needs a running game, hence the wait before it. It is started as a
    // coroutine and goes on over later frames, and the helper returns once the result menu has
    // come in. From there a test can use Progress() for the next step.
    WaitForPlay();
    ASSERT_TRUE(GameController::Instance);
    Start(GameController::Instance, Game().CoGameOver(isWin));
    ASSERT_TRUE(WaitFor<ChallengesResultMenuController>());
  }
};

TEST_F(ChallengesTest, FromTheListToTheChests) {
  GoToDayOf(Type::BossRush);
  OpenChallenge(Type::BossRush);
  ASSERT_TRUE(Progress());
  ASSERT_EQ(Challenges().Count(), 1);
  Tap(Progress()->playButton);
  Wait(6);
  // 5000 less the start fee of 250.
  EXPECT_EQ(Gold(), 4750);
  EXPECT_EQ(CurrentVariant(), GameMode::ModeVariant::challengeBossRush);

  // The phone ends the app in the middle of it: the run waits, and nothing is paid again.
  WaitForPlay();
  // Nothing ends the run in an orderly way here, so what the icon and the question find afterwards
  // must have been saved during play.
  KillAndStartAgain();
  OpenChallenge(Type::BossRush);
  EXPECT_TRUE(Progress()->savedGameIcon->IsActive());
  GoOnWithSavedRun();
  EXPECT_EQ(Gold(), 4750);

  EndGame(false);
  EXPECT_EQ(Challenges()[0]->Lost(), 1);
  // The reference is kept because the menu may be gone after the tap; it is then empty, and the
  // check before Click skips it.
  const Ref<Button> again = Progress()->playButton;
  Tap(again);  // a second finger comes while the menu slides out
  if (again) again->Click();
  EXPECT_EQ(Gold(), 4750);  // nobody has seen the run yet
  Wait(5);
  // The new try costs 250 once, although the button was pressed twice: 4750 becomes 4500. It is
  // taken as the run begins, which is why the balance was still untouched right after the clicks.
  EXPECT_EQ(Gold(), 4500);
  for (int game = 1; game <= 5; ++game) {
    SCOPED_TRACE(game);
    Wait(5);
    // In this kind the difficulty equals the number of the game. The first pass is the repeated
    // game 1, so a loss must not raise it.
    EXPECT_EQ(CurrentGame().difficulty, game);
    EndGame(true);
    EXPECT_EQ(Challenges()[0]->Won(), game);
    // A win adds the next game to the list, so after game 2 there are three. After game 5 nothing
    // is added and the count stays at 5.
    EXPECT_EQ(Challenges()[0]->Games(), std::min(game + 1, 5));
    if (game == 3) {  // from the tavern it goes on as well
      KillAndStartAgain();
      OpenChallenge(Type::BossRush);
    }
    if (game < 5) Tap(Progress()->playButton);
  }
  EXPECT_EQ(Gold(), 4500);
  RunMenu::isTestThePlayer = false;  // the chests open themselves
  // Emptied first, so that the count below shows what these two clicks bring and nothing from
  // earlier wins. Two chests are the whole reward; a second claim would make the list longer.
  Records().pendingChestUnlockData.Clear();
  Progress()->playButton->Click();
  Progress()->playButton->Click();
  EXPECT_EQ(Records().pendingChestUnlockData.Count(), 2);
  EXPECT_TRUE(Challenges()[0]->challengeRewardClaimed);

  // It stays as it is: he gets no chests again, and doesn't pay for another one.
  KillAndStartAgain();
  OpenChallenge(Type::BossRush);
  EXPECT_FALSE(Progress()->playButton->IsInteractable());
  EXPECT_FALSE(FindComponent<ChallengesOverviewItemController>()->restartButton->IsInteractable());
}

TEST_F(ChallengesTest, WithBareBonesSomethingStaysBehind) {
  GoToDayOf(Type::BareBones);
  OpenChallenge(Type::BareBones);
  const auto priceOfAnother = [] {
    return FindComponent<ChallengesOverviewItemController>()->restartButtonText->GetText();
  };
  // One gold short of both fees. The start is still affordable, but after it the balance is the
  // reroll fee less 1, so the label for another challenge has to change its look.
  Gold() = BallancingData::challengeStartFee + BallancingData::challengeRerollFee - 1;
  const std::string price = priceOfAnother();
  Tap(Progress()->playButton);
  Wait(2);
  // The texts are compared as a whole. The fee itself is the same, so a difference comes from how
  // the label is written.
  EXPECT_NE(priceOfAnother(), price);  // it is pale: he can't pay that any more
  // A known balance again, equal to 5000 less the start fee. Closing the draft and coming back
  // must leave it there.
  Gold() = 4750;
  // Searched anew at each call, since the draft is closed and opened several times. An empty
  // result means it is closed.
  const auto draft = [] { return FindComponent<ChallengesBareBoneDraftMenuController>(); };
  ASSERT_TRUE(draft());
  Tap(draft()->confirmButton);  // nothing is chosen yet
  ASSERT_TRUE(draft());
  Tap(draft()->closeButton);
  Wait(2);
  EXPECT_FALSE(draft());
  EXPECT_EQ(Gold(), 4750);  // paid for this challenge, not for this game

  Tap(Progress()->playButton);
  Wait(2);
  const Ref<ChallengesBareBoneDraftMenuController> menu = draft();
  const auto isNamed = [&](const std::string& what) {
    return menu->chosenText->GetText().find(Localization::Get(what + ".name")) != std::string::npos;
  };
  // First a spell and then an item, to show that the later choice replaces the earlier one. After
  // confirming, the list of removed cards has to be empty and that of removed items has to hold
  // one.
  Tap(menu->spellButtons[2]);
  EXPECT_TRUE(isNamed(NameOf(menu->challengeData->heroCardNames[2])));
  Tap(menu->itemButtons[1]);
  EXPECT_TRUE(isNamed(NameOf(menu->challengeData->heroItemNames[1])));
  Tap(menu->confirmButton);
  // A second confirmation while the menu may still be on its way out. It must neither remove
  // another item nor start the run twice.
  if (menu) menu->Confirm();
  Wait(6);
  EXPECT_EQ(Gold(), 4750);
  const ChallengeData& challenge = *Challenges()[0];
  EXPECT_TRUE(challenge.removedCardNames.IsEmpty());
  ASSERT_EQ(challenge.removedItemNames.Count(), 1);
  WaitForPlay();
  EXPECT_FALSE(CurrentGame().heroData->currentInventoryItems.Contains(challenge.removedItemNames[0]));
  // All others are there, though his hero has opened but one place for them.
  EXPECT_GT(challenge.heroItemNames.Count(), 2);
  EXPECT_EQ(Items().inventoryItems.Count(), challenge.heroItemNames.Count() - 1);

  // After a win the draft comes again before the next game. This time a spell goes, and both the
  // challenge and the hero of the new run are checked for it.
  EndGame(true);
  Tap(Progress()->playButton);
  Wait(2);
  Tap(draft()->spellButtons[2]);
  Tap(draft()->confirmButton);
  Wait(6);
  WaitForPlay();
  EXPECT_EQ(challenge.removedCardNames, List{challenge.heroCardNames[2]});
  EXPECT_FALSE(CurrentGame().heroData->currentSpellCards.Contains(challenge.heroCardNames[2]));
}

TEST_F(ChallengesTest, GoldDecidesTheGauntlet) {
  using State = ChallengesProgressItemController::ButtonState;
  const struct {
    // The first number picks the goal: two wins mean the third entry of goldRequired, 250. With
    // 180 saved, 60 more makes 240 and the game is lost, while 70 more makes exactly 250 and is
    // enough. With four wins the goal is 750, and 700 plus 60 passes it.
    int wonBefore, goldBefore, gold;
    bool hasLostBefore, isWon;
    const char* text;
    State next;
  } cases[] = {{2, 180, 60, false, false, "60 + 180 / 250", State::restartGame},
               {2, 180, 70, false, true, "70 + 180 / 250", State::nextGame},
               {4, 700, 60, true, true, "60 + 700 / 750", State::completeChallenge}};
  for (const auto& [wonBefore, goldBefore, gold, hasLostBefore, isWon, text, next] : cases) {
    SCOPED_TRACE(text);
    Begin({.mode = GameMode::Mode::standard, .variant = GameMode::ModeVariant::challengeGreedGauntlet});
    const Held<ChallengeData> challenge = ChallengesManager::Current();
    challenge->goldRequired = {75, 125, 250, 500, 750};
    challenge->startFeePayed = true;
    challenge->playerGold = goldBefore;
    Gold() = 0;
    // Completes the latest game and appends a fresh one, so that the last entry is the game about
    // to be booked.
    for (int i = 0; i < wonBefore; ++i) {
      challenge->challengeProgressData.Last()->isCompleted = true;
      challenge->challengeProgressData.Add(New<ChallengeProgressData>());
    }
    if (hasLostBefore) challenge->EndGame(false);
    Game().gold = gold;
    const Ref<ChallengesResultMenuController> menu =
        Create<ChallengesResultMenuController>("ChallengesResultMenu");
    // The run is booked as won in all three cases. The first still ends as a loss, because in this
    // variant the gold decides.
    menu->Display(ChallengesResultMenuController::Book(true));
    EXPECT_EQ(menu->goldText->GetText(), text);
    // A lost game adds nothing to the saved gold: 180 stays 180, while the second case goes to
    // 250.
    EXPECT_EQ(challenge->playerGold, isWon ? goldBefore + gold : goldBefore);
    EXPECT_EQ(challenge->Won(), wonBefore + isWon);
    EXPECT_EQ(challenge->Lost(), hasLostBefore || !isWon);
    // Gives 3, 4 and 5 for the three cases: a loss leaves the count alone, a win opens the next
    // game, and five is the limit.
    EXPECT_EQ(challenge->Games(), std::min(5, wonBefore + 1 + isWon));
    EXPECT_EQ(challenge->IsGameLost(), !isWon);
    EXPECT_EQ(menu->challengesProgressItem->currentButtonState, next);
    // The balance was 0, and 1 is far below the price of a new try. Adding it through the unlocks
    // lets the open menu react, and the label may turn pale only where the button costs something.
    Player().unlocks->AddGoldToVevozo(1);  // another try stays out of reach, the rest costs nothing
    EXPECT_EQ(menu->challengesProgressItem->playButtonText->Alpha() < 1, next == State::restartGame);
  }
}

TEST_F(ChallengesTest, TheThirdLostGameOffersNoOther) {
  Begin({.mode = GameMode::Mode::standard, .variant = GameMode::ModeVariant::challengeBossRush});
  const Held<ChallengeData> challenge = ChallengesManager::Current();
  challenge->startFeePayed = true;
  // A loss stays counted after the same game is won. Two rounds leave two losses and two wins, so
  // the loss in the third game is the third altogether and ends the challenge.
  for (int won = 0; won < 2; ++won) {  // each at the second attempt
    challenge->EndGame(false);
    challenge->EndGame(true);
    challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  }
  EndGame(false);
  EXPECT_TRUE(challenge->IsLost());
  EXPECT_EQ(Progress()->rewardText->GetText(), Localization::Get("challenges.failed"));
  EXPECT_FALSE(Progress()->playButton->IsInteractable());
  // The plain label, without a price, since no further try is for sale.
  EXPECT_EQ(Progress()->playButtonText->GetText(), Localization::Get("button.play"));
}

// Played before midnight or over it, and its result is left open: it says by itself that the day is over, but
// he may press in the very frame.
TEST_F(ChallengesTest, NobodyPaysForAChallengeThatIsOver) {
  // Three ways over midnight: the result is open and pressed in the same frame, it is open and has
  // had a moment to notice, or it appears when the day has already changed.
  for (const auto& [isShownBefore, isPressedAtOnce] : {std::pair(true, true), {true, false}, {false, false}}) {
    Begin({.mode = GameMode::Mode::standard, .variant = GameMode::ModeVariant::challengeBossRush});
    // With the start fee settled, the price of a new try is what a click could still cost.
    ChallengesManager::Current()->startFeePayed = true;
    if (isShownBefore) EndGame(false);
    DateTime::SetTestTime(DateTime::UtcNow().AddDays(1));
    if (!isShownBefore) EndGame(false);
    if (!isPressedAtOnce) Wait(0.1f);
    // In the very frame the button is still active, so the click gets through and has to be
    // refused by what it calls. After a tenth of a second the button itself is off.
    EXPECT_EQ(Progress()->playButton->IsInteractable(), isPressedAtOnce);
    Progress()->playButton->Click();
    Wait(10);
    ASSERT_TRUE(Progress());
    EXPECT_EQ(Progress()->rewardText->GetText(), Localization::Get("daily.ended"));
    EXPECT_EQ(Gold(), 5000);
  }
}

// A run can be damaged, and an update ends it, but nobody pays the same game twice.
TEST_F(ChallengesTest, ANewTryIsPaidUntilItsGameIsOver) {
  GoToDayOf(Type::DeathsDeal);
  OpenChallenge(Type::DeathsDeal);
  const Held<ChallengeData> challenge = Challenges()[0];
  challenge->startFeePayed = true;
  challenge->EndGame(false);
  // The challenge was changed behind the menu's back, so the row has to be set up again to show
  // it.
  Progress()->Setup(challenge);
  // Exactly one new try. If a later round charged again, the price would be back on the label or
  // the run wouldn't start.
  Gold() = 250;
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(Progress()->playButtonText->GetText().find("250") != std::string::npos, i == 0);
    Tap(Progress()->playButton);
    Wait(6);
    ASSERT_TRUE(WaitForPlay());
    EXPECT_EQ(Gold(), 0);
    // The next round must still be free without this flag. The run that is thrown out as outdated
    // must not cost a second 250.
    if (i == 1) challenge->isNewTryPaid = false;  // older saves don't know it
    if (i == 0)
      Records().activeSaveGames.Clear();  // it couldn't be read
    else
      Player().GetSaveGameForMode(CurrentGame().gameMode)->gameState->gameSaveData->version = 1;
    OpenChallenge(Type::DeathsDeal);
    EXPECT_FALSE(Player().HasSaveGameForMode(CurrentGame().gameMode));
  }
  // Now the paid game has really ended, so the next try has its price again. It is the second
  // loss, one below the limit.
  challenge->EndGame(false);
  Progress()->Setup(challenge);
  EXPECT_NE(Progress()->playButtonText->GetText().find("250"), std::string::npos);
}

// Yesterday's challenge goes with the run that was left in it, although its kind is on today. Without a
// network nobody knows whether it is yesterday's: it can be gone on with.
TEST_F(ChallengesTest, WhatIsOldGoes) {
  ServerStandIn server;
  GoToDayOf(Type::DeathsDeal);
  // Day 3 lies before the day the clock stands on, because GoToDayOf looks for days after 40.
  const Held<ChallengeData> old = ChallengesManager::Instance->CreateNewChallenge(Type::DeathsDeal, 3);
  for (int i = 0; i < 3; ++i) old->challengeProgressData.Add(New<ChallengeProgressData>());
  // With its games failed, the old challenge would show a dead play button. The active button
  // further down therefore belongs to a new one.
  for (const auto& game : old->challengeProgressData) game->isFailed = true;
  const Held<GameMode> run = LeaveRunIn(*old);
  server.SetTrouble(ServerStandIn::Trouble::NoConnection);
  OpenChallenge(Type::DeathsDeal);
  // Without a connection both the run and its challenge are kept; the same steps with the server
  // back remove them.
  EXPECT_TRUE(Player().HasSaveGameForMode(run));
  EXPECT_EQ(ChallengesManager::Instance->currentChallengeData, old);
  server.SetTrouble(ServerStandIn::Trouble::None);
  OpenChallenge(Type::DeathsDeal);
  ASSERT_TRUE(Progress());
  EXPECT_FALSE(Player().HasSaveGameForMode(run));
  EXPECT_EQ(Challenges().Count(), 1);
  EXPECT_NE(Challenges()[0], old);
  EXPECT_TRUE(Progress()->playButton->IsInteractable());

  // Another one for gold, which is paid once, and begins at its beginning.
  const Held<ChallengeData> first = Challenges()[0];
  LeaveRunIn(*first);
  const Ref<ChallengesOverviewItemController> row = FindComponent<ChallengesOverviewItemController>();
  Tap(row->restartButton);
  // A second request right after the tap. The price is 300, and 5000 has to become 4700 and not
  // 4400.
  row->RestartChallenge();
  Wait(2);
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(1);
  Wait(3);
  EXPECT_EQ(Gold(), 4700);
  EXPECT_EQ(Challenges().Count(), 1);
  EXPECT_NE(Challenges()[0], first);
  EXPECT_EQ(ChallengesManager::Instance->currentChallengeData, Challenges()[0]);
  // The run left in the replaced challenge must not be offered in the new one, although the kind
  // is the same.
  EXPECT_FALSE(Progress()->savedGameIcon->IsActive());

  Tap(FindComponent<ChallengesDetailMenuController>()->closeButton);
  Wait(3);
  EXPECT_TRUE(FindComponent<ChallengesMenuController>());
  EXPECT_FALSE(FindComponent<ChallengesDetailMenuController>());
}

TEST_F(ChallengesTest, AServersWrongClockDeletesNothing) {
  ServerStandIn server;
  GoToDayOf(Type::DeathsDeal);
  const Held<ChallengeData> todays =
      ChallengesManager::Instance->CreateNewChallenge(Type::DeathsDeal, DateTime::Now().DayOfYear());
  const Held<GameMode> run = LeaveRunIn(*todays);
  // The same challenge and run go through all rounds, with the server a day ahead, a week ahead
  // and then right. The phone's own date doesn't change, and a difference between the two clocks
  // is no reason to delete. The number after the check tells which round failed.
  for (const int daysAhead : {1, 7, 0}) {
    server.secondsAhead = daysAhead * 86400;
    Scenes::Load("MainScene");
    Wait(4);
    Tap(MainController::Instance->weeklyButton);
    Wait(3);
    EXPECT_TRUE(Challenges().Contains(todays)) << daysAhead;
    EXPECT_TRUE(Player().HasSaveGameForMode(run)) << daysAhead;
  }
}

// A clock that was wrong has left two challenges of a kind.
TEST_F(ChallengesTest, EachHasARunOfItsOwn) {
  ServerStandIn server;
  server.SetTrouble(ServerStandIn::Trouble::NoConnection);
  ChallengesManager& manager = *ChallengesManager::Instance;
  GoToDayOf(Type::BossRush);
  const int day = DateTime::Now().DayOfYear();
  const Held<ChallengeData> first = manager.CreateNewChallenge(Type::BossRush, day);
  // Starts the search after the first day, so the second challenge is of the same kind but belongs
  // to a later date.
  GoToDayOf(Type::BossRush, day);
  const Held<ChallengeData> second = manager.CreateNewChallenge(Type::BossRush, DateTime::Now().DayOfYear());
  const auto open = [&](const Held<ChallengeData>& challenge) {
    // GoToDayOf takes days greater than its argument, so one less than the challenge's day leads
    // back to that very day.
    GoToDayOf(Type::BossRush, challenge->dayOfYear - 1);
    OpenChallenge(Type::BossRush);
    ASSERT_EQ(manager.currentChallengeData, challenge);
  };
  // The second challenge must show no saved run although the first has one by then. A run found by
  // its kind alone would turn up in both.
  for (const Held<ChallengeData>& challenge : {first, second}) {
    open(challenge);
    EXPECT_FALSE(Progress()->savedGameIcon->IsActive());
    Tap(Progress()->playButton);
    Wait(6);
    ASSERT_TRUE(WaitForPlay());
  }
  open(first);
  GoOnWithSavedRun();
  EndGame(true);
  EXPECT_EQ(first->Won(), 1);
  EXPECT_EQ(second->Won(), 0);
  EXPECT_TRUE(Player().HasSaveGameForMode(ChallengesManager::ModeOf(*second)));

  // The clock stands on the later day once the second is opened, and the server can be reached
  // again. The first challenge's run goes, while the second's, started in the loop above, stays.
  const Held<GameMode> old = LeaveRunIn(*first);
  server.SetTrouble(ServerStandIn::Trouble::None);
  open(second);
  EXPECT_TRUE(Progress()->savedGameIcon->IsActive());
  EXPECT_FALSE(Player().HasSaveGameForMode(old));
  Tap(Progress()->playButton);
  Wait(2);
  FindComponent<SaveGameMenuController>()->Abandon();
  EXPECT_EQ(second->Lost(), 1);  // whoever gives up has lost that game
}

// Nobody knows whether its day is over, but there is another one for gold all the same.
TEST_F(ChallengesTest, WithoutANetworkTooAnotherOneCanBePaid) {
  ServerStandIn server;
  server.SetTrouble(ServerStandIn::Trouble::NoConnection);
  GoToDayOf(Type::DeathsDeal);
  const Held<ChallengeData> old = ChallengesManager::Instance->CreateNewChallenge(Type::DeathsDeal, 3);
  LeaveRunIn(*old);
  OpenChallenge(Type::DeathsDeal);
  ASSERT_EQ(ChallengesManager::Instance->currentChallengeData, old);
  Tap(FindComponent<ChallengesOverviewItemController>()->restartButton);
  Wait(2);
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(1);
  Wait(3);
  // Paying goes through offline as well: 5000 less 300. The new challenge takes the place of the
  // old one instead of standing beside it.
  EXPECT_EQ(Gold(), 4700);
  EXPECT_EQ(Challenges(), List{ChallengesManager::Instance->currentChallengeData});
  EXPECT_NE(Challenges()[0], old);
}

// Then the same day comes again.
TEST_F(ChallengesTest, AYearWithoutANetworkLeavesNoOldChallenge) {
  ChallengesManager& manager = *ChallengesManager::Instance;
  const int today = manager.currentDate.DayOfYear();
  // A hundred challenges of one kind on following days, with no menu opened in between. Creating
  // them has to clear out old ones by itself: the one for today, made first, can't be found any
  // more, and fewer than ten are left.
  for (int game = 0; game < 100; ++game) manager.CreateNewChallenge(Type::BossRush, today + game);
  EXPECT_FALSE(manager.TodaysChallenge(Type::BossRush));
  EXPECT_LT(Challenges().Count(), 10);
}

TEST_F(ChallengesTest, ThatOfAYearAgoIsOver) {
  ChallengesManager& manager = *ChallengesManager::Instance;
  for (const bool isOldSave : {false, true}) {
    // May 1 is day 121 in 2026 and in 2027, as neither is a leap year. The day number alone can't
    // tell the two apart, so the stored year has to.
    manager.currentDate = DateTime::Of(2026, 5, 1);
    const int day = manager.currentDate.DayOfYear();
    const Held<ChallengeData> old = manager.CreateNewChallenge(Type::BossRush, day);
    if (isOldSave) old->year = 0;  // nobody knows: it stays the player's
    manager.currentDate = DateTime::Of(2027, 5, 1);
    EXPECT_EQ(manager.TodaysChallenge(Type::BossRush), isOldSave ? old : nullptr);
    // A new one for the same kind and day replaces what was there, in both rounds.
    const Held<ChallengeData> next = manager.CreateNewChallenge(Type::BossRush, day);
    EXPECT_EQ(Challenges(), List{next});  // so that all games count for it
  }
}

// At the turn of the year a kind can be on two days running, and yesterday's is still in the save.
TEST_F(ChallengesTest, YesterdaysGamesMakeNothingHarderToday) {
  DateTime::SetTestTime(DateTime::Of(2026, 12, 31, 12));
  OpenChallenge(Type::DeathsDeal);
  // Yesterday's challenge gets three more games. If the new run looked at these, it would begin as
  // a later game.
  for (int won = 0; won < 3; ++won) Challenges()[0]->challengeProgressData.Add(New<ChallengeProgressData>());
  DateTime::SetTestTime(DateTime::Of(2027, 1, 1, 12));
  OpenChallenge(Type::DeathsDeal);
  EXPECT_EQ(Challenges().Count(), 2);
  Tap(Progress()->playButton);
  Wait(6);
  WaitForPlay();
  // The health of a first game, although yesterday's challenge of this kind had come further.
  EXPECT_EQ(Hero()->maxHealth, 13);
}

// As after a hiccup of a slow phone.
TEST_F(ChallengesTest, TwoTapsInOneFrameAskOnceWhetherARunGoesOn) {
  GoToDayOf(Type::BossRush);
  OpenChallenge(Type::BossRush);
  LeaveRunIn(*Challenges().Last());
  // Taken once, before the menu moves, so both taps land on the same spot.
  const Vector2 play = Screen::FromWorld(Progress()->playButton->object->Position());
  for (int taps = 0; taps < 2; ++taps) {
    // Raw input with no wait in between, so both taps fall into one frame. The usual helper would
    // let time pass.
    Input::Press(play);
    Input::Release(play);
  }
  Wait(0.8f);
  Press(FindComponent<SaveGameMenuController>()->abandonButton->object);  // it passes under the third tap
  Wait(1.2f);
  // Exactly one question stands there: the second tap opened no other, and the press during the
  // slide didn't close it.
  EXPECT_EQ(MainController::Instance->menuUIAnchor->GetAllBelow<SaveGameMenuController>().Count(), 1);
}

TEST_F(ChallengesTest, ThreeLossesEndItAndTheBackKeyLeadsOut) {
  GoToDayOf(Type::DeathsDeal);
  OpenChallenge(Type::DeathsDeal);
  const Held<ChallengeData> challenge = Challenges()[0];
  challenge->startFeePayed = true;
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(Progress()->playButton->IsInteractable());
    // The opened challenge already has its first game, so an entry is added from the second round
    // on.
    if (i > 0) challenge->challengeProgressData.Add(New<ChallengeProgressData>());
    challenge->challengeProgressData.Last()->isFailed = true;
    Progress()->Setup(challenge);
  }
  EXPECT_FALSE(Progress()->playButton->IsInteractable());

  // The back key closes one menu at a time: first the detail menu, with the list still behind it,
  // then the list.
  Input::PressBack();
  Wait(3);
  EXPECT_FALSE(FindComponent<ChallengesDetailMenuController>());
  ASSERT_TRUE(FindComponent<ChallengesMenuController>());
  const std::string said = Localization::Get("challenges.failed");
  EXPECT_TRUE(
      FindComponent<ChallengesMenuController>()->object->GetAllBelow<ChallengesMenuItemController>().Any(
          [&](const auto& row) { return row->timeleftText->GetText() == said; }));
  Input::PressBack();
  Wait(3);
  EXPECT_FALSE(FindComponent<ChallengesMenuController>());
}

TEST_F(ChallengesTest, ALostGameIsPlayedAgainFromTheTavern) {
  GoToDayOf(Type::Shapeshifter);
  OpenChallenge(Type::Shapeshifter);
  const Held<ChallengeData> challenge = Challenges()[0];
  challenge->startFeePayed = true;
  challenge->heroCardNames = {SpellName::Shapeshift, SpellName::Shapeshift, SpellName::Shapeshift};
  // Three wins make the next game the fourth, which in this kind has difficulty 7.
  for (int won = 0; won < 3; ++won) {
    challenge->challengeProgressData.Last()->isCompleted = true;
    challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  }
  Progress()->Setup(challenge);
  Tap(Progress()->playButton);
  Wait(6);
  WaitForPlay();
  EXPECT_EQ(CurrentGame().difficulty, 7);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards.Count(), 4);

  // The run is removed and its game marked as lost, as if it had ended, so the button now stands
  // for a paid repeat.
  Player().DeleteGameSaveForMode(CurrentGame().gameMode);
  challenge->challengeProgressData.Last()->isFailed = true;
  // One below the price of 250: the tap must neither take gold nor leave the menu.
  Gold() = 249;
  OpenChallenge(Type::Shapeshifter);
  Tap(Progress()->playButton);
  Wait(1);
  EXPECT_EQ(Gold(), 249);
  EXPECT_TRUE(Progress());
  TutorialManager::Instance->ClearUI();
  EXPECT_LT(Progress()->playButtonText->Alpha(), 1);
  // 249 and 351 make 600. The open menu has to brighten its label by itself, without being set up
  // again.
  Player().unlocks->AddGoldToVevozo(351);  // out of a chest that falls over the menu
  EXPECT_EQ(Progress()->playButtonText->Alpha(), 1);
  const Ref<Button> again = Progress()->playButton;
  again->Click();
  again->Click();
  Wait(6);
  WaitForPlay();
  // 600 less one fee of 250, despite the two clicks. The difficulty is still 7, as a lost game is
  // repeated and not passed over.
  EXPECT_EQ(Gold(), 350);
  EXPECT_EQ(CurrentGame().difficulty, 7);
}

// The phone lay in the pocket over midnight: what was on is over. Its clock is three days ahead.
TEST_F(ChallengesTest, AnotherDayClosesTheMenus) {
  ServerStandIn server;
  server.secondsAhead = -3 * 86400;
  GoToDayOf(Type::BareBones);
  // The phone goes three days forward and the server stays three days behind it, so by the server
  // it is still the day of this challenge.
  DateTime::SetTestTime(DateTime::Now().AddDays(3));
  OpenChallenge(Type::BareBones);
  for (const int days : {0, 1}) {
    DateTime::SetTestTime(DateTime::Now().AddDays(days));
    // Coming back from a pause is what makes the game look at the date. In the first round the day
    // is the same and the menu stays; in the second a day has passed and it closes.
    Loop::Pause();
    Loop::Resume();
    Wait(3);
    EXPECT_EQ(bool(FindComponent<ChallengesDetailMenuController>()), days == 0);
  }
  EXPECT_FALSE(FindComponent<ChallengesMenuController>());
  // The manager's date follows the server and not the phone, so it lies three days behind.
  EXPECT_EQ(ChallengesManager::Instance->currentDate.Date(), DateTime::Now().Date().AddDays(-3));
}

// Under an open menu, too; but not under somebody who is about to pay. Then what is over costs nothing.
TEST_F(ChallengesTest, MidnightClosesTheMenus) {
  ServerStandIn server;
  server.secondsAhead = 60;
  GoToDayOf(Type::BossRush);
  OpenChallenge(Type::BossRush);
  server.SetTrouble(ServerStandIn::Trouble::Late, "generate_204");  // the new date comes too late
  const Held<ChallengeData> challenge = Challenges()[0];
  // Three seconds before midnight. The six seconds of waiting then end about three seconds into
  // the new day, with the choice of currency still open.
  DateTime::SetTestTime({DateTime::Now().Date().AddDays(1).seconds - 3});
  FindComponent<ChallengesOverviewItemController>()->RestartChallenge();
  Wait(6);
  ASSERT_TRUE(FindComponent<ChallengesDetailMenuController>());
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(1);
  Wait(1);
  Press(FindComponent<Alert>()->buttons.First()->object);  // he is told that it is over
  Wait(3);
  EXPECT_FALSE(FindComponent<ChallengesDetailMenuController>());
  EXPECT_EQ(Gold(), 5000);
  // The refused purchase leaves the old challenge in its place.
  EXPECT_EQ(Challenges()[0], challenge);
}

// Plain arithmetic on fixed dates, so it does without the fixture.
TEST(ChallengeTimes, UntilTheDayAndTheWeekAreOver) {
  using Row = ChallengesMenuItemController;
  constexpr int day = 86400;
  // From 10:00 to 23:59:59 are 50399 seconds. The day ends with its last second, while the week
  // below is counted up to Monday 00:00:00.
  EXPECT_EQ(TimeUntilEndOfDay(DateTime::Of(2026, 3, 7, 10)), 14 * 3600 - 1);
  // 38 hours are left until Monday, and the division cuts them to one whole day. From Tuesday it
  // is 5 days and 14 hours, which gives 5.
  EXPECT_EQ(Row::TimeUntilWeekReset(DateTime::Of(2026, 3, 7, 10)) / day, 1);  // Saturday
  EXPECT_EQ(Row::TimeUntilWeekReset(DateTime::Of(2026, 3, 3, 10)) / day, 5);  // Tuesday
  EXPECT_EQ(Row::TimeUntilWeekReset(DateTime::Of(2026, 3, 2)), 0);            // Monday, at once
  EXPECT_EQ(Row::TimeUntilWeekReset(DateTime::Of(2026, 3, 2, 0, 0, 1)), 7 * day - 1);
}

}  // namespace
