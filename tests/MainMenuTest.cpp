/*
 * Plays the main menu as a player would: the tests write saved runs, unlocks and records into the
 * player's data, load a scene, press buttons and compare what is shown or saved. The way into a
 * run leads from the play button to the modes, then, depending on the mode, to a hero and a
 * difficulty or ascension level; a saved run puts a question in between. Player data and scene are
 * shared by the whole program, so data usually goes in before the menu that reads it opens, and
 * waits let a menu arrive before the next touch.
 */
#include <gtest/gtest.h>

#include <map>

#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "heroes/HeroDetailMenuController.h"
#include "heroes/HeroDifficultyProgressUIController.h"
#include "heroes/HeroMenuController.h"
#include "heroes/HeroOverviewItemController.h"
#include "heroes/HeroProgressDetailItemController.h"
#include "heroes/HeroProgressSlotUIController.h"
#include "live/CrossPromoManager.h"
#include "mainmenu/MainController.h"
#include "online/VersionChecker.h"
#include "platform/base/Chance.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/Slider.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/DifficultyData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "reveals/MenuNotificationController.h"
#include "runsetup/AscensionMenuController.h"
#include "runsetup/AscensionMenuItemController.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/HeroSelectionMenuController.h"
#include "runsetup/HeroSelectionMenuSlotController.h"
#include "runsetup/ModeMenuItemController.h"
#include "runsetup/ModeMenuLockedItemController.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "runsetup/SaveGameMenuController.h"
#include "support/FullPlayer.h"
#include "support/RandomPlayer.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/warning/PlayerDeathWarningMenuController.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialArrowController.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum GameMode::Mode;
using enum GameMode::ModeVariant;

// A player in the main menu, who taps what he sees.
struct MainMenuTest : testing::Test, RunFixture {
  MainMenuTest() { Records().hasGivenPrivacyConsent = true; }
  // An error collected on the way fails a test even where its own checks have passed.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  void OpenMainMenu() {
    // Two seconds pass after loading, so a test may read the menu or tap right after this call.
    Scenes::Load("MainScene");
    Wait(2);
  }
  // Opens the modes and the hero list for tests that aren't about unlocking. The Knight stays out
  // of the list of heroes; the classic modes begin with him without asking, as
  // NineModesArePlayedFromHere checks.
  static void OwnCollectionAndHeroes() {
    OwnCollection();
    PlayerUnlocks().unlockedHeroes = ValuesOf<HeroName>();
    PlayerUnlocks().unlockedHeroes.Remove(HeroName::Knight);
  }
  // Puts a saved run straight into the player's data, without playing one. A menu that is to ask
  // about the run must be opened after this call.
  static void LeaveRun(GameMode::Mode mode, GameMode::ModeVariant variant = normal,
                       HeroName hero = HeroName::Froggo, int version = VersionChecker::GetGameVersion()) {
    const Held<GameState> run = New<GameState>();
    run->gameMode = New<GameMode>(mode, variant);
    run->dateTimeString = variant == daily ? "2026-12-23" : "";
    run->heroData = New<HeroData>();
    run->heroData->heroName = hero;
    // TheWayBackGoesWithTheLastRun looks for this number again, as ": 7", in the text of the
    // question.
    run->difficulty = 7;
    run->gameSaveData = New<GameSaveData>();
    run->gameSaveData->version = version;
    Player().CreateSaveWithActiveGame(run);
  }

  // ---- what he taps; a menu takes a second to come
  void Tap(const Ref<Button>& button) {
    Press(button->object);
    // Half a second more than a menu needs. Tests that want a second touch before the first has
    // had its effect call Press twice instead.
    Wait(1.5f);
  }
  void OpenModes() { Tap(MainController::Instance->playButton); }

  // A thumb without a thought: any card to any place. What the rules refuse comes back, and what would kill
  // him he only does when he dares.
  void DragAnything(bool dares) {
    // The shop is a place from the start, so the draw below has something to pick even if lanes
    // and slots gave none.
    List<Ref<SceneObject>> cards, places{Game().shopAnchor};
    for (const Ref<LaneController>& lane : Board().lanes) {
      // A lane offers just its top card to the thumb, but an empty lane is still a place to drop
      // on.
      if (lane->TopCard()) cards.Add(lane->TopCard()->object);
      places.Add(lane->laneDragArea);
    }
    for (const Ref<PlayerCardSlot>& slot : Board().playerCardSlots) {
      // The hero's own card isn't picked up, yet the slot he lies in remains a target for other
      // cards.
      if (slot->currentCard && slot->currentCard != Hero()) cards.Add(slot->currentCard->object);
      places.Add(slot->dragArea);
    }
    // Without a card there is nothing to draw from, and Range would have no index to give. No time
    // passes then, but in PlayToTheEnd the call still uses up one of the drags.
    if (cards.IsEmpty()) return;
    // Cards and places lie in the world, while Input takes points on the screen.
    const auto at = [](const Ref<SceneObject>& object) { return Screen::FromWorld(object->Position()); };
    const Vector2 from = at(cards[Chance::Range(0, cards.Count())]),
                  to = at(places[Chance::Range(0, places.Count())]);
    Input::Press(from);
    // The finger moves in steps with a tick before each, so the game sees a drag and not a jump.
    // From x 100 to 300 it passes 120 and 200, then is at 300 twice: it rests on the goal before
    // it lets go.
    for (const float part : {0.1f, 0.5f, 1.0f, 1.0f}) {
      Loop::Tick(1 / 60.0f);
      Input::Move(Lerp(from, to, part));
    }
    Loop::Tick(1 / 60.0f);
    Input::Release(to);
    Loop::Tick(1 / 60.0f);
    // Waits until the table takes cards again or the run is over, for at most 40 halves of a
    // second, which is 20 seconds. Without this limit a table that stays busy would hang the test.
    for (int wait = 0; wait < 40 && !IsOver() && !Game().canPlay; ++wait) {
      Wait(0.5f);
      // The warning holds up the game until it is answered, so it has to be looked for while
      // waiting. Confirming plays the deadly card, the other button takes it back.
      if (const auto warning = FindComponent<PlayerDeathWarningMenuController>())
        Press((dares ? warning->confirmButton : warning->cancleButton)->object);
    }
  }
  void PlayToTheEnd() {
    // The limit turns a run that gets stuck into a failed check instead of an endless test.
    for (int drag = 0; drag < 5000 && !IsOver(); ++drag) DragAnything(true);
    // A failed ASSERT leaves this function but not the test that called it, which then goes on to
    // look for its result menu.
    ASSERT_TRUE(IsOver());
    Wait(5);
    // The chest comes up after some runs and not after others, so its absence is no failure.
    if (const auto chest = FindComponent<SaveCurrencyMenuController>()) Press(chest->tapButton->object);
    // Long enough for the result menu to be there when the caller looks for it.
    Wait(15);
  }

  // Needs the list of modes open. Modes below advanced lie one list deeper, under classic or
  // standard: classicDraft takes a tap on classic and then one on classicDraft, and standard is
  // tapped twice, first as the group and then as the mode. From advanced on, one tap is enough.
  // This rests on the order of the values in GameMode::Mode.
  void ChooseMode(GameMode::Mode mode) {
    const Ref<ModeSelectionMenuController> menu = FindComponent<ModeSelectionMenuController>();
    // If the deeper list is already showing, the first tap is left out, as the group's row is no
    // longer there to be found.
    if (mode < advanced && !menu->subModeDisplayActive) ChooseItem(mode <= classicDelve ? classic : standard);
    ChooseItem(mode);
  }
  void ChooseItem(GameMode::Mode mode) {
    for (const Ref<SceneObject>& row : FindComponent<ModeSelectionMenuController>()->modeMenuItems) {
      const Ref<ModeMenuItemController> item = row->Get<ModeMenuItemController>();
      // Closed modes are shown by ModeMenuLockedItemController instead, so a row may lack this
      // component. Asking for a closed mode therefore ends at the FAIL below.
      if (!item || item->gameMode->mode != mode) continue;
      // A row outside the visible part of the list can't be pressed on the screen, so it is
      // scrolled into view and given a moment to come to rest.
      FindComponent<ModeSelectionMenuController>()->scrollUI->ShowChild(row);
      Wait(0.3f);
      return Tap(item->playButton);
    }
    // FAIL notes the failure and returns from this function; the calling test runs on.
    FAIL() << NameOf(mode) << " is not in the list";
  }
  // Needs the hero list open. ChooseMode leads there for modes from standard on, unless a saved
  // run in that mode asks its question first.
  void ChooseHero(HeroName hero) {
    const Ref<HeroSelectionMenuController> menu = FindComponent<HeroSelectionMenuController>();
    for (const Ref<HeroSelectionMenuSlotController>& slot :
         menu->scrollUI->content->GetAllBelow<HeroSelectionMenuSlotController>()) {
      if (slot->heroData->heroName != hero) continue;
      // As with the modes, the slot has to be in view before its button can be pressed.
      menu->scrollUI->ShowChild(slot->object);
      Wait(0.3f);
      return Tap(slot->playButton);
    }
    FAIL() << NameOf(hero) << " is not in the list";
  }
};

// ---------------------------------------------------------------- whole ways

TEST_F(MainMenuTest, FromTheMenuThroughARunAndBack) {
  RunMenu::isTestThePlayer = true;
  // DragAnything draws its cards and places from Chance, and the run has a seed of its own. With
  // both fixed, a failure can be repeated.
  Chance::SetSeed(1);
  RunStart::wanted.seed = 1;
  OpenMainMenu();
  OpenModes();
  ChooseMode(standard);
  ChooseHero(HeroName::Froggo);
  Tap(FindComponent<DifficultyMenuController>()->playButton);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(CurrentGame().difficulty, 1);

  // He plays a little, and leaves.
  for (int drag = 0; drag < 20; ++drag) DragAnything(false);
  // Taken after the last drag, to be compared with the board that comes back from the save. The
  // drags before it didn't dare anything deadly, so that a run is left to come back to.
  const std::string board = DescribeBoard();
  LoadManager::Instance->LoadScene("MainScene", 350);
  Wait(3);

  // The game is closed and started again; the run still lies there.
  Player().Save();
  // Ending the loop and starting it again stands for closing the game. What is found afterwards
  // has to come from what Save wrote just before.
  Loop::End();
  Loop::StartWithoutScreen();
  Scenes::Load("SplashScene");
  Loop::Play(2);
  // The splash scene leads on to the main menu by itself; nobody taps here. The pointer is checked
  // first because the following lines go through it.
  ASSERT_TRUE(MainController::Instance);
  ASSERT_TRUE(MainController::Instance->savedGameButton->IsActive());
  Tap(MainController::Instance->savedGameButton->Get<Button>());
  Tap(FindComponent<SaveGameMenuController>()->confirmButton);
  ASSERT_TRUE(WaitForPlay());
  // The same text as before the restart means that the run was saved and read back as it lay on
  // the table.
  EXPECT_EQ(DescribeBoard(), board);

  // To the end, whatever it is, and back to the menu.
  PlayToTheEnd();
  const Ref<ResultMenuController> result = FindComponent<ResultMenuController>();
  ASSERT_TRUE(result);
  Tap(result->quitButton);
  Wait(2);
  ASSERT_TRUE(MainController::Instance);
  // A run that was played to its end must not be offered again.
  EXPECT_FALSE(MainController::Instance->savedGameButton->IsActive());
}

TEST_F(MainMenuTest, NineModesArePlayedFromHere) {
  // Both are closed for a new player. Checked before the collection is handed over, so that the
  // next check shows that owning it is what opens them.
  for (const GameMode::Mode mode : {advanced, classicConstructed})
    EXPECT_FALSE(Player().IsGameModeUnlocked(mode));
  OwnCollectionAndHeroes();
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) EXPECT_TRUE(Player().IsGameModeUnlocked(mode));
  // Set 6 has to be both unlocked and active; the runs below are then expected to report
  // tavernIndex 1.
  const Held<AchievementSetData> tavern = PlayerUnlocks().achievementSets[6];
  tavern->isUnlocked = tavern->isActive = true;
  // Each mode comes once. A second visit would find the run that the first one left and would meet
  // its question instead of the next menu.
  for (const GameMode::Mode mode : {classic, classicDraft, classicDelve, standard, standardDraft,
                                    standardDelve, advanced, expert, ascension}) {
    SCOPED_TRACE(NameOf(mode));
    OpenMainMenu();
    OpenModes();
    ChooseMode(mode);
    if (mode >= standard) ChooseHero(HeroName::Monk);
    // Which menu follows depends on the mode: a difficulty, an ascension level, or the game at
    // once. So each is tapped if it is there, and the scene is checked afterwards.
    if (const Ref<DifficultyMenuController> menu = FindComponent<DifficultyMenuController>())
      Tap(menu->playButton);
    if (const Ref<AscensionMenuPlayItemController> item = FindComponent<AscensionMenuPlayItemController>())
      Tap(item->playButton);
    ASSERT_EQ(Scenes::Current(), "GameScene");
    ASSERT_TRUE(WaitForPlay());
    const bool hasDifficulty =
        mode == standard || mode == standardDraft || mode == advanced || mode == expert;
    EXPECT_EQ(CurrentMode(), mode);
    EXPECT_EQ(CurrentGame().tavernIndex, 1);
    // The bool counts as a number here: expert starts at difficulty 1, while ascension and the
    // classic modes have 0.
    EXPECT_EQ(CurrentGame().difficulty, hasDifficulty);
    // The classic modes ask for no hero and give the Knight; in the others it must be the Monk who
    // was tapped.
    EXPECT_EQ(CurrentGame().heroData->heroName, mode >= standard ? HeroName::Monk : HeroName::Knight);
  }
}

// ---------------------------------------------------------------- a run that was left

TEST_F(MainMenuTest, TheWayBackToARunShowsOnlyWhereThereIsOne) {
  // A run of the current version is offered. One of version -1 is neither offered nor kept, and a
  // daily run is kept without being offered here.
  const struct {
    GameMode::ModeVariant variant;
    int version;
    bool isShown;
  } cases[] = {{normal, VersionChecker::GetGameVersion(), true},
               {normal, -1, false},
               {daily, VersionChecker::GetGameVersion(), false}};
  for (const auto& [variant, version, isShown] : cases) {
    // The run of the case before would otherwise still be there and be counted.
    Records().activeSaveGames.Clear();
    LeaveRun(standard, variant, HeroName::Imp, version);
    OpenMainMenu();
    EXPECT_EQ(MainController::Instance->savedGameButton->IsActive(), isShown);
    // The comparison gives 1 or 0, the number of runs expected to be left. Opening the menu is
    // what drops the run with version -1.
    EXPECT_EQ(Records().activeSaveGames.Count(), version != -1);
  }
}

TEST_F(MainMenuTest, TheWayBackGoesWithTheLastRun) {
  ChallengesManager& challenges = *ChallengesManager::Instance;
  // The challenge has to exist before its run is left, because the way back to that run depends on
  // it later in this test.
  challenges.CreateNewChallenge(ChallengeTypeData::ChallengeType::BossRush, 100);
  LeaveRun(standard, challengeBossRush);
  LeaveRun(expert);
  // Leaving the challenge's run a second time makes it the last one again, ahead of expert. The
  // question must then name BossRush and not expert.
  LeaveRun(standard, challengeBossRush);  // played again
  OpenMainMenu();
  const Ref<SceneObject> wayBack = MainController::Instance->savedGameButton;
  Tap(wayBack->Get<Button>());
  const Ref<SaveGameMenuController> question = FindComponent<SaveGameMenuController>();
  EXPECT_NE(question->descText->GetText().find(Localization::Get("BossRush.name")), std::string::npos);
  EXPECT_NE(question->descText->GetText().find(": 7"), std::string::npos);
  // Here the second button puts the run off and keeps it; the tap below must not cost the player
  // his game.
  EXPECT_EQ(question->abandonButtonText->GetText(), Localization::Get("savegamemenu.later"));
  Tap(question->abandonButton);
  // The button belongs to the challenge's run, so it stays when the other run is deleted.
  Player().DeleteGameSaveForMode(New<GameMode>(expert, normal));
  EXPECT_TRUE(wayBack->IsActive());
  // The date is set by hand to one on which the challenge is over, and marked as trusted, before
  // the old challenges are ended. The run goes with its challenge, and the button must vanish from
  // the open menu without the scene being loaded again.
  challenges.currentDate = DateTime::Of(2026, 12, 23);
  challenges.isDateTrusted = true;
  challenges.EndOldChallenges();
  EXPECT_FALSE(wayBack->IsActive());
}

TEST_F(MainMenuTest, WhoGivesUpAGameOfAChallengeHasLostIt) {
  const auto challenge =
      ChallengesManager::Instance->CreateNewChallenge(ChallengeTypeData::ChallengeType::BossRush, 100);
  // Giving up has to be charged to a challenge, and this one is made the current one for that.
  ChallengesManager::Instance->currentChallengeData = challenge;
  LeaveRun(standard, challengeBossRush);
  OpenMainMenu();
  // The menu is created directly rather than through the saved game button. There the second
  // button says "later"; here the text is the one for challenges, and the same button gives the
  // run up.
  const Ref<SaveGameMenuController> question = Create<SaveGameMenuController>("SaveGameMenu");
  question->Display(New<GameMode>(standard, challengeBossRush), false);
  Wait(1.5f);
  EXPECT_EQ(question->descText->GetText(), Localization::Get("savegamemenu.challenge"));
  Tap(question->abandonButton);
  // One game lost, though it was never played to its end.
  EXPECT_EQ(challenge->Lost(), 1);
}

TEST_F(MainMenuTest, NotNowKeepsTheRun) {
  LeaveRun(expert);
  OpenMainMenu();
  // Twice, so that a run or a button lost by the first "not now" would show at the second.
  for (int time = 0; time < 2; ++time) {
    Tap(MainController::Instance->savedGameButton->Get<Button>());
    Tap(FindComponent<SaveGameMenuController>()->abandonButton);
    EXPECT_FALSE(FindComponent<SaveGameMenuController>());
    EXPECT_TRUE(MainController::Instance->savedGameButton->IsActive());
  }
}

TEST_F(MainMenuTest, OnlyTheFirstAnswerCountsForARunThatWasLeft) {
  OwnCollectionAndHeroes();
  for (const bool goesOn : {true, false}) {
    // This time a real run is begun and then left by loading the menu, so choosing its mode brings
    // up the question.
    Begin({.mode = standard});
    OpenMainMenu();
    OpenModes();
    ChooseMode(standard);
    const Ref<SaveGameMenuController> menu = FindComponent<SaveGameMenuController>();
    ASSERT_TRUE(menu) << goesOn;
    // Both answers are pressed with no time between them, while the menu is still closing. The
    // second one must do nothing: neither delete a run that is being continued nor continue one
    // that was given up.
    Press((goesOn ? menu->confirmButton : menu->abandonButton)->object);
    Press((goesOn ? menu->abandonButton : menu->confirmButton)->object);
    // The back key is a third answer that comes too late, while the game is already loading.
    if (goesOn) Input::PressBack();
    Wait(1.5f);
    // Going on keeps the run and leads to GameScene; giving up deletes it and stays in MainScene.
    // That case comes last, because the lines after the loop need the hero list that it leaves
    // open.
    EXPECT_EQ(Player().HasSaveGameForMode(New<GameMode>(standard, normal)), goesOn);
    EXPECT_EQ(Scenes::Current(), goesOn ? "GameScene" : "MainScene");
  }
  // Who gave it up chooses a hero now; closing that brings the modes back, without the mark of the run.
  Tap(FindComponent<HeroSelectionMenuController>()->closeButton);
  const Ref<ModeSelectionMenuController> modes = FindComponent<ModeSelectionMenuController>();
  ASSERT_TRUE(modes->Answers());
  // The first row is the mode whose run was just given up, so its mark must be gone even though
  // the list was opened while the run still existed.
  EXPECT_FALSE(modes->modeMenuItems.First()->Get<ModeMenuItemController>()->saveGameIcon->IsActive());
}

TEST_F(MainMenuTest, AnAnswerAboutARunThatIsGoneJustCloses) {
  OwnCollectionAndHeroes();
  OpenMainMenu();
  OpenModes();
  for (const bool goesOn : {true, false}) {
    // The run is added while the list is already open, which is early enough: the question is
    // decided when the mode is tapped.
    LeaveRun(expert);
    ChooseMode(expert);
    const Ref<SaveGameMenuController> menu = FindComponent<SaveGameMenuController>();
    ASSERT_TRUE(menu) << goesOn;
    // Takes the run away behind the back of the open question, so that both answers refer to
    // something that no longer exists.
    Player().DeleteGameSaveForMode(menu->gameMode);
    Tap(goesOn ? menu->confirmButton : menu->abandonButton);
    // A Ref turns false once its object is destroyed, so this tells that the menu itself has gone
    // and isn't merely hidden.
    EXPECT_FALSE(menu);
    EXPECT_EQ(Scenes::Current(), "MainScene");
    // The list below must take touches again, or the player would be stuck after the question
    // closed.
    EXPECT_TRUE(FindComponent<ModeSelectionMenuController>()->Answers());
  }
}

TEST_F(MainMenuTest, TheBackKeyIsNoAnswerToWhetherARunGoesOn) {
  OwnCollectionAndHeroes();
  LeaveRun(expert);
  OpenMainMenu();
  OpenModes();
  // The row of expert carries the mark of a saved run, which shows that the run was found before
  // the question is opened.
  EXPECT_TRUE(FindComponent<ModeSelectionMenuController>()
                  ->modeMenuItems[3]
                  ->Get<ModeMenuItemController>()
                  ->saveGameIcon->IsActive());
  ChooseMode(expert);
  const Ref<CrossPromoManager> promotion = FindComponent<CrossPromoManager>();
  // Lays a picture over the question, so that there are two things the back key could close.
  Start(promotion, promotion->ShowInterstitial(Sprite::Load("Taverns/Outside"), ""));
  Wait(1);
  ASSERT_TRUE(FindByName("PromoImage"));
  for (const bool isAsked : {true, false}) {  // the picture goes first, then the question
    Input::PressBack();
    Wait(2);
    EXPECT_FALSE(FindByName("PromoImage"));
    EXPECT_EQ(bool(FindComponent<SaveGameMenuController>()), isAsked);
    // Closing the question with the back key decides nothing, so the run must outlast both
    // presses.
    EXPECT_TRUE(Player().HasSaveGameForMode(New<GameMode>(expert, normal)));
  }
  EXPECT_TRUE(FindComponent<ModeSelectionMenuController>()->Answers());
}

TEST_F(MainMenuTest, GivingUpADelveLeadsUpByOne) {
  OwnCollectionAndHeroes();
  // The record starts one step up. Giving up the run takes that step back, and a second time there
  // is nothing left to take.
  const Held<DeleveHighscore> record = New<DeleveHighscore>();
  record->mode = standardDelve;
  record->HeroName = HeroName::Imp;
  record->current = 1;
  Player().highscores->delveHighscores.Add(record);
  for (int time = 0; time < 2; ++time) {
    // Needed in both rounds, because giving up in the first one removes the run.
    LeaveRun(standardDelve, normal, HeroName::Imp);
    OpenMainMenu();
    OpenModes();
    ChooseMode(standardDelve);
    Input::PressBack();  // is neither answer
    Wait(2);
    // The back key must leave the record alone: it is still 1 in the first round, and 0 in the
    // second, after the first was given up.
    EXPECT_EQ(record->current, 1 - time);
    ChooseMode(standardDelve);
    const Ref<SaveGameMenuController> menu = FindComponent<SaveGameMenuController>();
    // The warning about the delve is shown while there is a step to lose. At 0 the ordinary
    // question is asked.
    EXPECT_EQ(menu->descText->GetText(),
              Localization::Get(time == 0 ? "savegamemenu.delve" : "savegamemenu.question"));
    Tap(menu->abandonButton);
    // In the first round 1 becomes 0; in the second it stays at 0 and doesn't fall below.
    EXPECT_EQ(record->current, 0);
    EXPECT_TRUE(FindComponent<HeroSelectionMenuController>());
  }
}

// ---------------------------------------------------------------- what the menus tell

TEST_F(MainMenuTest, AClosedModeShowsHowMuchThereIs) {
  // The share is taken over both pairs together: 15/15 and 3/15 make 18 of 30, which is 60%. The
  // full bar is 897 wide, and its width follows the exact share, not the rounded text: 33/40 and
  // 40/40 make 73 of 80, shown as 91%, but the bar is 0.9125 * 897 = 818.5125.
  const struct {
    GameMode::Mode mode;
    List<int> counts;
    const char* text;
    float width;
  } cases[] = {{classicDraft, {9, 15}, "9/15 (60%)", 538.2f},
               {classicDelve, {13, 20}, "13/20 (65%)", 583.05f},
               {standardDraft, {15, 15, 3, 15}, "15/15, 3/15 (60%)", 538.2f},
               {expert, {19, 30, 29, 30}, "19/30, 29/30 (80%)", 717.6f},
               {ascension, {33, 40, 40, 40}, "33/40, 40/40 (91%)", 818.5125f}};
  for (const auto& [mode, counts, text, width] : cases) {
    const Ref<ModeMenuLockedItemController> item = Create<ModeMenuLockedItemController>("ModeMenuLockedItem");
    const Held<GameMode> gameMode = New<GameMode>(mode, normal);
    // Two numbers mean one requirement, four mean two, and each kind has its own Setup.
    if (counts.Count() == 2)
      item->Setup(gameMode, counts[0], counts[1]);
    else
      item->Setup(gameMode, counts[0], counts[1], counts[2], counts[3]);
    Wait(1);
    EXPECT_EQ(item->progressText->GetText(), text);
    EXPECT_NEAR(item->progressBar->Size().x, width, 0.01f);
  }
}

TEST_F(MainMenuTest, AClosedModeCountsWhatThePlayerHas) {
  // The three items give the second number of the closed mode below, "3/25". The five in front of
  // it are what a new player has already.
  for (int i = 0; i < 3; ++i)
    PlayerUnlocks().unlockedItems.Add(GameDataManager::Instance->GetAllNonClassItems()[i]->inventoryItemName);
  OpenMainMenu();
  OpenModes();
  // A reference to the menu's own list, not a copy: after ChooseItem the same name gives the rows
  // of the deeper list, so index 1 below is a different row from what it was here.
  const auto& items = FindComponent<ModeSelectionMenuController>()->modeMenuItems;
  // 5 and 3 of 25 each make 8 of 50, which is 16%.
  EXPECT_EQ(items[2]->Get<ModeMenuLockedItemController>()->progressText->GetText(), "5/25, 3/25 (16%)");
  ChooseItem(classic);
  const auto constructed = items[1]->Get<ModeMenuLockedItemController>();
  EXPECT_EQ(constructed->progressText->GetText(), "5/10 (50%)");
  EXPECT_EQ(constructed->unlockText->GetText(), Replace(Localization::Get("modemenu.lockcards"), "#", "10"));
}

TEST_F(MainMenuTest, ListsThatFollowEachOtherQuicklyDontMix) {
  OwnCollectionAndHeroes();
  OpenMainMenu();
  OpenModes();
  const Ref<ModeSelectionMenuController> menu = FindComponent<ModeSelectionMenuController>();
  for (int time = 0; time < 3; ++time) {
    // Clicks straight on the buttons with no time in between, so that a list is replaced while it
    // is still being built or moved in.
    menu->modeMenuItems.First()->Get<ModeMenuItemController>()->playButton->Click();
    menu->backButton->Click();
  }
  Wait(2);
  // Both counts are needed: the menu's own list could be right while rows of an abandoned list
  // still hang below the content.
  EXPECT_EQ(menu->modeMenuItems.Count(), 5);
  EXPECT_EQ(menu->scrollUI->content->ChildCount(), 5);
}

TEST_F(MainMenuTest, AModeTellsHowThePlayerHasFared) {
  // Enters games played and a best result as two separate records for the same mode and variant,
  // which is how the menu has to find them.
  const auto play = [](GameMode::Mode mode, GameMode::ModeVariant variant, int games, int difficulty,
                       int score) {
    const Held<GameModeTrackingData> played = New<GameModeTrackingData>();
    played->gameMode = New<GameMode>(mode, variant);
    played->gamesPlayedAmount = games;
    Records().gameModeTrackingData.Add(played);
    const Held<HighscoreData> best = New<HighscoreData>();
    best->gameMode = played->gameMode;
    best->difficulty = difficulty;
    best->score = score;
    Player().highscores->highscoreList.Add(best);
  };
  play(classic, normal, 3, 0, 40);
  play(classicDraft, normal, 4, 0, 50);
  // A daily run must not count for the ordinary mode. If it did, its 100 games and 99 points would
  // show at once in the texts below.
  play(classic, daily, 100, 0, 99);
  play(expert, normal, 7, 2, 900);
  play(expert, normal, 0, 5, 10);
  // Replaces a tag by "@", so that colours and icons may change without breaking the checks:
  // "Best:<b>40" becomes "Best:@40".
  const auto withoutTags = [](std::string all) {
    for (size_t open; (open = all.find('<')) != std::string::npos;)
      all.replace(open, all.find('>') - open + 1, "@");
    return all;
  };
  const auto text = [&](GameMode::Mode mode, bool isSubMenu) {
    const Ref<ModeMenuItemController> item = Create<ModeMenuItemController>("ModeMenuItem");
    item->Setup(New<GameMode>(mode, normal), isSubMenu);
    EXPECT_EQ(item->modeDescText->GetText(), Localization::Get(NameOf(mode) + ".desc"));
    return withoutTags(item->highscoreText->GetText());
  };
  // The row of the group adds up its modes, 3 of classic and 4 of classicDraft, and names no best,
  // since scores of different modes don't compare. In the deeper list classic stands for itself,
  // with 3 games and 40 points.
  EXPECT_EQ(text(classic, false), "Games: 7");
  EXPECT_EQ(text(classic, true), "Games: 3, Best:@40");
  EXPECT_EQ(text(expert, false), "Games: 7, Best:@5 @10");  // the hardest, not the richest
  EXPECT_EQ(text(standard, true), "Games: 0, Best:@0");
  EXPECT_EQ(text(ascension, false), "Games: 0");
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Imp);  // looked at, not played
  EXPECT_EQ(text(ascension, false), "Games: 0");
  // The call gives the stored record and not a copy, so that the 4 set here is what the menu reads
  // next.
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Imp)->current = 4;
  EXPECT_EQ(text(ascension, false), "Games: 0, Best: 4");

  for (const auto& [mode, hero, best] :
       {std::tuple(classicDelve, HeroName::Knight, 9), std::tuple(standardDelve, HeroName::Imp, 6)}) {
    const Held<DeleveHighscore> record = New<DeleveHighscore>();
    record->mode = mode, record->HeroName = hero, record->best = best;
    Player().highscores->delveHighscores.Add(record);
  }
  // Takes the 6 from the record of its own mode; the 9 belongs to classicDelve.
  EXPECT_EQ(text(standardDelve, true), "Games: 0, Best:@6");
  // One start with Imp and two with Monk. The slot of Imp below must count 1 and not the 3 of the
  // whole mode.
  for (const HeroName hero : {HeroName::Imp, HeroName::Monk, HeroName::Monk})
    Player().ReportGameStarted(New<GameMode>(expert, normal),
                               GameDataManager::Instance->GetHeroDataFromHeroName(hero));
  // The "!" at the end tells that the sign for the ascension is showing, so that text and sign are
  // checked in one comparison.
  const auto ofImp = [&](GameMode::Mode mode) {
    const auto slot = Create<HeroSelectionMenuSlotController>("HeroSelectionMenuSlot");
    slot->Setup(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Imp),
                New<GameMode>(mode, normal));
    return withoutTags(slot->highscoreText->GetText()) + (slot->ascensionUI->IsActive() ? "!" : "");
  };
  EXPECT_EQ(ofImp(expert), "Games: 1, Best:@0");
  EXPECT_EQ(ofImp(standardDelve), "Games: 0, Best: @6");
  EXPECT_EQ(ofImp(ascension), Localization::Get("ascension.name") + ": 4");
  // A completed ascension replaces the level in the text and brings up the sign, though the 4 is
  // still in the record.
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Imp)->completed = true;
  EXPECT_EQ(ofImp(ascension), Localization::Get("ascension.completed") + "!");
}

TEST_F(MainMenuTest, ADifficultyIsPlayedOnceItWasEarned) {
  const Held<DifficultyModeUnlocks> earned = New<DifficultyModeUnlocks>();
  earned->mode = expert;
  earned->heroName = HeroName::Froggo;
  earned->difficulty = 2;
  PlayerUnlocks().unlockedModeDifficulties.Add(earned);
  Player().UpdateModeDifficulty(expert, HeroName::Froggo, 2147483647);  // from a damaged save
  OwnCollectionAndHeroes();
  OpenMainMenu();
  OpenModes();
  ChooseMode(expert);
  ChooseHero(HeroName::Froggo);
  const Ref<DifficultyMenuController> menu = FindComponent<DifficultyMenuController>();
  // The huge number is cut down to 10, the highest difficulty, although just 2 has been earned:
  // the slider may stand on a difficulty that can't be played yet.
  EXPECT_EQ(menu->difficutly, 10);
  // The locked one comes first and 2 comes last, as the tap after the loop plays what the slider
  // shows at the end.
  for (const auto& [difficulty, isPlayable] : {std::pair(3, false), std::pair(1, true), std::pair(2, true)}) {
    menu->slider->SetValue(float(difficulty));
    // The event is raised by hand, as moving the slider would do it, so that the menu brings its
    // button, lock and texts up to date.
    menu->slider->onChanged.Raise(float(difficulty));
    EXPECT_EQ(menu->playButton->IsInteractable(), isPlayable);
    EXPECT_EQ(menu->lockIcon->IsActive(), !isPlayable);
    EXPECT_EQ(menu->difficultyText->GetText(), std::to_string(difficulty));
    EXPECT_NE(menu->headlineText->GetText().find(std::to_string(difficulty) + " / 10"), std::string::npos);
  }
  Tap(menu->playButton);
  EXPECT_EQ(CurrentGame().difficulty, 2);
  // The difficulty that was played is remembered for this mode and hero, in place of the damaged
  // number. Another mode of the same hero isn't touched and stays at 1.
  EXPECT_EQ(Player().GetModeDifficulty(expert, HeroName::Froggo), 2);
  EXPECT_EQ(Player().GetModeDifficulty(advanced, HeroName::Froggo), 1);
}

TEST_F(MainMenuTest, EachAttemptAtTheAscensionCountsOnce) {
  OwnCollectionAndHeroes();
  OpenMainMenu();
  OpenModes();
  ChooseMode(ascension);
  const auto slots = FindComponent<HeroSelectionMenuController>()
                         ->scrollUI->content->GetAllBelow<HeroSelectionMenuSlotController>();
  const HeroName first = slots[0]->heroData->heroName;
  // Both presses land before the first menu has come. The first hero must win, and the second
  // press must not open another menu on top.
  for (int slot = 0; slot < 2; ++slot) Press(slots[slot]->playButton->object);  // two thumbs
  Wait(1.5f);
  EXPECT_EQ(CurrentGame().heroData->heroName, first);
  EXPECT_EQ(MainController::Instance->menuUIAnchor->GetAllBelow<AscensionMenuController>().Count(), 1);
  const Ref<SceneObject> play = FindComponent<AscensionMenuPlayItemController>()->playButton->object;
  EXPECT_EQ(play->GetInParents<AscensionMenuPlayItemController>()->object->SiblingIndex(),
            1);  // after level 1
  // With no level completed, the row of level 1 has no checkmark, and the row to play comes right
  // behind it.
  const auto level = FindComponent<AscensionMenuItemController>();
  EXPECT_EQ(level->ascensionDescText->GetText(), Localization::Get("ascension1.desc"));
  EXPECT_FALSE(level->checkmarkIcon->IsActive());
  EXPECT_TRUE(FindComponent<AscensionMenuPlayItemController>()->statsText->GetText().ends_with(": 0"));
  // Pressed twice without a wait, yet just one attempt may be counted.
  Press(play);
  Press(play);
  // Asks for the record again at each call, so that it gives the number as it stands at that
  // moment.
  const auto attempts = [&] { return Player().highscores->GetAscensionHighscoreForHero(first)->gamesPlayed; };
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(attempts(), 1);
  // Starting the same run over is an attempt of its own, so the number goes from 1 to 2.
  Start(GameController::Instance, Game().CoRestartRun());
  Wait(1);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(attempts(), 2);
}

TEST_F(MainMenuTest, AHeroShowsHowMuchWasEarned) {
  Unlocks& unlocks = PlayerUnlocks();
  // Builds a new item for each look, since Setup reads the progress at that moment and a later
  // change wouldn't show in an old one.
  const auto shown = [] {
    const Ref<HeroOverviewItemController> item = Create<HeroOverviewItemController>("HeroOverviewItem");
    item->Setup(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo));
    return item->progressText->GetText();
  };
  EXPECT_EQ(shown(), "7%");
  const Held<HeroProgressionData> progression = unlocks.ProgressionOf(HeroName::Froggo);
  progression->unlockedSlotIndexes = {0, 1, 2, 3, 4};
  // The cards collected are set equal to what the sword and the shield ask for together, so that
  // this part of the progress is full.
  progression->customCardUnlockProgressData = progression->swordCardUnlockRequirementData;
  progression->customCardUnlockProgressData.AddAll(progression->shieldCardUnlockRequirementData);
  for (const GameMode::Mode mode : {standard, advanced, expert}) {
    // No hero is named in these records or in those of the next loop; the default has to count as
    // Froggo for the sums to come out.
    const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
    mastered->mode = mode;
    unlocks.difficultyModeMastered.Add(mastered);
  }
  EXPECT_EQ(shown(), "73%");  // no mastery without an open difficulty
  for (const GameMode::Mode mode : {standard, advanced, expert}) {
    const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
    open->mode = mode;
    open->difficulty = 10;
    unlocks.unlockedModeDifficulties.Add(open);
  }
  // The last part that was missing: with slots, cards, mastery and difficulties complete, the
  // ascension brings it to 100%.
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->completed = true;
  EXPECT_EQ(shown(), "100%");
}

TEST_F(MainMenuTest, AHerosPageTellsWhatHeHasEarned) {
  const Held<HeroProgressionData> progression = PlayerUnlocks().ProgressionOf(HeroName::Froggo);
  progression->currentGoldProgress = 60;
  progression->unlockedSlotIndexes = {0, 1};
  // Out of order on purpose for the check of "3/10" at the end. The highest open difficulty
  // counts, and 4 being open means that 3 are done; the first entry would give 1/10 and the last
  // 2/10.
  for (const int difficulty : {2, 4, 3}) {
    const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
    open->mode = expert, open->difficulty = difficulty;
    PlayerUnlocks().unlockedModeDifficulties.Add(open);
  }
  const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
  mastered->mode = expert;
  PlayerUnlocks().difficultyModeMastered.Add(mastered);
  OpenMainMenu();
  Tap(MainController::Instance->heroMenuButton->GetBelow<Button>());
  const auto& list = FindComponent<HeroMenuController>()->scrollUI->content;
  EXPECT_EQ(list->GetAllBelow<HeroOverviewItemLockedController>().Count(), 7);
  const auto froggo = list->GetBelow<HeroOverviewItemController>();
  // The coins stand for modes, and expert, the one mastered above, has the coin at index 2. The
  // other three must stay dark.
  for (int coin = 0; coin < 4; ++coin) EXPECT_EQ(froggo->masterCoins[coin]->IsActive(), coin == 2);
  Tap(froggo->button);

  const Ref<HeroDetailMenuController> page = FindComponent<HeroDetailMenuController>();
  EXPECT_EQ(page->headlineText->GetText(), Localization::Get("Froggo.name"));
  const auto slots = page->heroProgressDetailItemController->heroProgressSlotUIController;
  // The ">" is the end of the tag before the number, so that a 160 couldn't pass for 60.
  EXPECT_NE(slots->slotProgressTotalText->GetText().find(">60/"), std::string::npos);
  // Slots 0 and 1 were unlocked above, so the locks show on 2, 3 and 4.
  for (int slot = 0; slot < 5; ++slot)
    EXPECT_EQ(slots->heroProgressSlots[slot]->lockIcon->IsActive(), slot > 1);
  EXPECT_TRUE(slots->heroProgressSlots[2]->goldText->GetText().ends_with(">100"));
  EXPECT_EQ(page->object->GetBelow<HeroDifficultyProgressUIController>()->progressBarText->GetText(), "3/10");
}

TEST_F(MainMenuTest, EachSignOpensItsMenuAndItsSealGoes) {
  using News = MenuNotificationData::MenuNotificationType;
  // These signs would otherwise be hidden. They are opened before the menu loads, as it arranges
  // its signs then.
  PlayerUnlocks().dailyQuestsUnlocked = PlayerUnlocks().skinsUnlocked = true;
  Records().tutorialData->hasShownCustomCardTutorial = true;
  OpenMainMenu();
  MainController& main = *MainController::Instance;
  // The news is emptied and the seals are checked again, so that each round below starts with none
  // of them lit.
  Records().menuNotificationData.Clear();
  main.CheckMenuNotifications();
  // The text on the open menu must follow at once, without the scene being loaded again.
  PlayerUnlocks().AddGoldToVevozo(30);
  EXPECT_EQ(main.vevozoFillText->GetText(), "30/250");
  // The first five signs have no seal, so their news is never sent. The sign of the achievements
  // relies on the default news.
  const struct {
    Ref<SceneObject> sign;
    const char* menu;
    Ref<MenuNotificationController> seal = {};
    News news = News::achievement;
  } signs[] = {{main.playButton->object, "ModeSelectionMenu"},
               {main.weeklyButton->object, "ChallengesMenu"},
               {main.libraryButton, "LibraryMenu"},
               {main.highscoreButton, "HighscoreMenu"},
               {main.settingsButton->object, "SettingsMenu"},
               {main.achievementsButton, "AchievementMenu", main.menuNotificationAchievement},
               {main.heroMenuButton, "HeroMenu", main.menuNotificationHero, News::hero},
               {main.collectionButton, "CollectionMenu", main.menuNotificationCollection, News::collection},
               {main.customCardButton, "CustomCardMenu", main.menuNotificationSkin, News::skinSpell},
               {main.dailyQuestsButton, "DailyQuestMenu", main.menuNotificationDailyQuests, News::dailyQuest},
               {main.merchantButton->object, "ShopMenu", main.menuNotificationShop, News::shop}};
  for (const auto& [sign, menu, seal, news] : signs) {
    SCOPED_TRACE(menu);
    if (seal) Player().AddMenuNotification(news);
    // Just the seal of the news that was sent may be lit. For a sign without a seal the comparison
    // is false for the others, so none may be lit, which also shows that the rounds before have
    // cleared theirs.
    for (const auto& other : signs)
      if (other.seal) EXPECT_EQ(other.seal->notificationIcon->object->IsActive(), other.seal == seal);
    // The signs are partly the buttons themselves and partly objects that hold one; GetBelow finds
    // the button in both cases.
    Tap(sign->GetBelow<Button>());
    EXPECT_TRUE(FindByName(menu));
    // Opening the menu is enough to put its seal out.
    EXPECT_FALSE(seal && seal->notificationIcon->object->IsActive());
    Wait(2);
    Input::PressBack();
    Wait(4);  // the merchant has a curtain
    EXPECT_FALSE(FindByName(menu));
  }
  // Another kind of news for the same sign: a bonus spell lights the seal of the collection too.
  Player().AddMenuNotification(News::bonusSpell);
  EXPECT_TRUE(main.menuNotificationCollection->notificationIcon->object->IsActive());
}

// He hears of them at the merchant's, above this menu.
TEST_F(MainMenuTest, TheDailyQuestsComeInAsSoonAsTheyAreThere) {
  OpenMainMenu();
  const Ref<SceneObject> quests = MainController::Instance->dailyQuestsButton;
  EXPECT_FALSE(quests->IsActive());
  for (int i = 0; i < 10; ++i) {
    // Unlocked through the methods and not by writing into the lists as elsewhere, because the
    // menu is already open and has to hear of it.
    Player().unlocks->UnlockItem(GameDataManager::Instance->GetAllNonClassItems()[i]->inventoryItemName,
                                 false);
    Player().unlocks->UnlockSpellCard(
        GameDataManager::Instance->GetAllNonClassCardAbilities(true)[i]->cardName, false);
  }
  EXPECT_TRUE(quests->IsActive());
}

// ---------------------------------------------------------------- a phone that is unfolded meanwhile

// The middles of all that there is, by its way from the canvas; and how much larger it is drawn.
std::map<std::string, Vector3> Places(const Ref<SceneObject>& above, const std::string& way = "") {
  // The keys are ways such as "/Panel/Button". Children of the same name under one parent share a
  // key and so count as one entry.
  std::map<std::string, Vector3> places;
  for (const Ref<SceneObject>& child : above->Children()) {
    if (child->name == "woodlouse") continue;  // it goes its own way
    const std::string its = way + "/" + child->name;
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle. The third number
    // of the vector isn't a depth but the scale, so that one distance covers both place and size.
    const Vector3 middle = (child->Corners()[0] + child->Corners()[2]) * 0.5f;
    places[its] = {middle.x, middle.y, child->ToWorld().Scale().x};
    places.merge(Places(child, its));
  }
  return places;
}

TEST_F(MainMenuTest, APhoneMayBeUnfoldedMeanwhile) {
  const Vector2 folded{1080, 2520}, unfolded{2268, 2440};
  for (const char* const scene : {"MainScene", "MapScene", "GameScene"})
    for (const auto& [before, after] : {std::pair(folded, unfolded), std::pair(unfolded, folded)}) {
      // Used for both looks, so that the scene has run equally long before they are compared. The
      // map is caught in the middle of its opening, where a change of size has to reach a running
      // animation too.
      const auto load = [&] {
        if (std::string(scene) == "GameScene") return Begin({.dealer = "Automaton"});
        Scenes::Load(scene);
        Wait(std::string(scene) == "MapScene" ? 0.7f : 3);  // the map is still opening
      };
      Screen::Resize(before, 420);
      load();
      // The size changes while the scene stands. A second later things must lie where a scene
      // loaded at this size puts them.
      Screen::Resize(after, 420);
      Wait(1);
      const auto places = Places(FindByTag("UICanvas"));
      load();
      Wait(1);
      const auto usual = Places(FindByTag("UICanvas"));
      // The loop below passes over names that it can't find, so a missing or additional object
      // shows up here alone.
      EXPECT_EQ(places.size(), usual.size());
      for (const auto& [way, place] : usual)
        if (const auto found = places.find(way); found != places.end())
          EXPECT_LT((found->second - place).Length(), 0.1f) << scene << way;  // 19 canvas units
    }
}

TEST_F(MainMenuTest, WhatHasSlidAwayStaysAwayWhenThePhoneIsFolded) {
  // A low screen first: the list slides away by a distance that fits this height, and on the much
  // taller screen below the same distance would leave it in sight.
  Screen::Resize({1134, 1220});
  OpenMainMenu();
  OpenModes();
  ChooseMode(standard);
  const Ref<Menu> away = FindComponent<ModeSelectionMenuController>();
  // The hero list is on top now, and the modes must really be away, or the check at the end would
  // say nothing.
  ASSERT_FALSE(away->Answers());
  Screen::Resize({1080, 2520});
  // The lower edge of the list lies no lower than the upper edge of the canvas, so nothing of it
  // can be seen.
  EXPECT_GE(away->object->Corners()[0].y, FindByTag("UICanvas")->Corners()[1].y);
}

// ---------------------------------------------------------------- as long as lessons are ahead

TEST_F(MainMenuTest, ShowsWhatWasTaughtAndBeginsTheNextTour) {
  TutorialManager::hasLessons = true;
  TutorialData& taught = *Records().tutorialData;
  // Loads the menu anew, since the tour is chosen when it starts, and names the tour by the type
  // of its state. What is none of the three types tested counts as "modes".
  const auto tour = [&] {
    OpenMainMenu();
    EXPECT_FALSE(MainController::Instance->libraryButton->IsActive());
    EXPECT_FALSE(MainController::Instance->vevozoUIAnchor->IsActive());
    const Held<TutorialState> state = CurrentTutorialState();
    if (!IsTutorial() || !state) return "none";
    if (dynamic_cast<MerchantState*>(state.Get())) return "merchant";
    if (dynamic_cast<CollectionState*>(state.Get())) return "collection";
    return dynamic_cast<HeroProgressState*>(state.Get()) ? "heroes" : "modes";
  };
  EXPECT_STREQ(tour(), "none");
  // The completed chapter sets off the merchant's tour, and once that is done the collection's.
  // Later chapter 20 does the same for the heroes and the modes.
  taught.tutorialChapterData[18]->isCompleted = true;
  EXPECT_STREQ(tour(), "merchant");
  const MainController* main = MainController::Instance.Get();
  // A menu that closes turns the buttons on again, but those that the tour has locked must still
  // refuse, while the one it points to answers.
  UIUtility::ToggleButtons(true, "button");  // as each menu does that closes
  for (const Ref<Button>& locked : {main->playButton, main->settingsButton, main->mapButton->Get<Button>()})
    EXPECT_FALSE(locked->Answers());
  EXPECT_TRUE(main->merchantButton->Answers());
  taught.merchantTutorialDone = true;
  EXPECT_STREQ(tour(), "collection");
  // The way from the button to the arrow. It is measured anew at each call, as both move when the
  // screen changes size.
  const auto besideTheButton = [] {
    return TutorialManager::Instance->tutorialArrows.First()->object->Position() -
           MainController::Instance->collectionButton->Position();
  };
  const Vector3 pointing = besideTheButton();
  Screen::Resize({2268, 2440});  // a phone is unfolded
  Wait(0.1f);
  // The arrow has to move along with its button, so the distance between them stays the same.
  EXPECT_LT((besideTheButton() - pointing).Length(), 0.01f);
  Screen::Resize({1080, 1920});
  taught.collectionTutorialDone = true;
  EXPECT_STREQ(tour(), "none");
  taught.tutorialChapterData[20]->isCompleted = true;
  EXPECT_STREQ(tour(), "heroes");
  taught.heroCombatTutorialDone = true;
  EXPECT_STREQ(tour(), "modes");
  EXPECT_TRUE(MainController::Instance->heroMenuButton->IsActive());  // which he knows by now

  // The map button is locked by this tour, so the press on it must not lead away before the play
  // button is pressed.
  Press(MainController::Instance->mapButton);
  Press(MainController::Instance->playButton->object);  // the tour leads there, everything else to the map
  const Ref<ModeSelectionMenuController> modes = FindComponent<ModeSelectionMenuController>();
  ASSERT_TRUE(modes);
  for (int tap = 0; tap < 6; ++tap) {  // a restless thumb, while the list comes to rest
    // Pressed again and again while the list is still moving: no tap may open the deeper list,
    // which the tour isn't ready for.
    Press(modes->modeMenuItems[1]->Get<ModeMenuItemController>()->playButton->object);
    Wait(0.1f);
  }
  Wait(0.5f);
  EXPECT_FALSE(modes->subModeDisplayActive);
  EXPECT_FALSE(modes->closeButton->IsInteractable());
  // The taps have left the tour at the step where it belongs, neither stuck before it nor pushed
  // past it.
  EXPECT_EQ(CurrentTutorialState()->step, 3);
  taught.modeMenuTutorialDone = true;
  EXPECT_STREQ(tour(), "none");
  Tap(MainController::Instance->playButton);
  // With no tour running, but lessons still ahead, the play button leads to the map and not to the
  // list of modes.
  EXPECT_EQ(Scenes::Current(), "MapScene");
}

}  // namespace
