/*
 * Plays a newcomer's way to the main menu by doing what the tutorial points at. The ObedientPlayer
 * follows the pointers and falls back on PressWhatIsLit through otherwise; through disturb, some
 * tests skip lessons, meddle or kill the app on the way. ReachFreeMainMenu drives the whole
 * journey until the introduction counts as shown, and ExpectFreeMainMenu then checks what the
 * player has in front of him.
 */
#include <gtest/gtest.h>

#include <map>

#include "app/Menu.h"
#include "app/Reveal.h"
#include "debug/ObedientPlayer.h"
#include "mainmenu/MainController.h"
#include "mainmenu/settings/PrivacyConsentMenuController.h"
#include "platform/base/Json.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/EconomyData.h"
#include "playerdata/Player.h"
#include "support/RestlessPlayer.h"
#include "support/RunFixture.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/map/HoldTrigger.h"
#include "tutorial/map/MapChapterController.h"
#include "tutorial/map/MapController.h"

// The first half hour of a new player, from the game's first start to the free main menu.

namespace {

struct JourneyTest : testing::Test, RunFixture {
  JourneyTest() {
    TutorialManager::hasLessons = true;
    player.otherwise = [this] { return PressWhatIsLit(); };
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  // Where nothing points, one thing on the screen asks to be pressed.
  bool PressWhatIsLit() {
    // Returns whether it has pressed anything, so a missing or deaf button counts as nothing done.
    const auto press = [this](const Ref<Button>& button) {
      if (!button || !button->Answers()) return false;
      player.log += "presses " + button->object->name + "\n";
      ObedientPlayer::Tap(ObedientPlayer::At(button->object));
      ObedientPlayer::Wait(1.2f);
      return true;
    };
    // The order is that of precedence: a reveal, the privacy question, an open menu, the map, and
    // last the play button. What comes first ends the search even if its button doesn't answer
    // yet, except for a menu without a working close button, which lets the search go on.
    if (const Ref<Reveal> reveal = FindComponent<Reveal>()) return press(reveal->tapButton);
    if (const auto privacy = FindComponent<PrivacyConsentMenuController>())
      return press(privacy->agreeButton);
    if (const Ref<Menu> menu = FindComponent<Menu>(); menu && menu->Answers())  // he has opened one himself
      if (const Ref<SceneObject> close = menu->object->FindBelow("close"))
        if (press(close->Get<Button>())) return true;
    if (const Ref<MapController> map = FindComponent<MapController>(); map && map->canToggle) {
      // Goes to the first chapter that is open and not done; once there is none, the map is
      // closed.
      for (const Ref<MapChapterController>& chapter : map->chapters)
        if (chapter->tutorialChapterData->isAvailable && !chapter->tutorialChapterData->isCompleted)
          return press(chapter->Button);
      return press(map->closeButton);
    }
    return MainController::Instance && press(MainController::Instance->playButton);
  }

  // The lessons have tests of their own.
  static void PassLesson() {
    // Writes down the result of a lesson without playing it: this chapter is completed and the
    // next one opened.
    TutorialData& taught = *Records().tutorialData;
    const int played = taught.currentTutorialChapterData->index;
    taught.tutorialChapterData[played]->isCompleted = true;
    // Chapter 20 has no successor to open.
    if (played != 20) taught.tutorialChapterData[played + 1]->isAvailable = true;
    // Lessons up to index 17 lead back to the map, those from 18 on to the main menu.
    Scenes::Load(played < 18 ? "MapScene" : "MainScene");
    ObedientPlayer::Wait(2);
  }
  void ReachFreeMainMenu(const char* firstScene = "SplashScene") {
    Scenes::Load(firstScene);
    ASSERT_TRUE(player.Until([] { return Records().hasShownTutorialIntroduction; }))
        << player.log << CurrentTutorialState()->tutorialType << " " << CurrentTutorialState()->step;
    ExpectFreeMainMenu();
  }
  static void ExpectFreeMainMenu() {
    ObedientPlayer::Wait(3);
    ASSERT_TRUE(MainController::Instance);
    EXPECT_FALSE(IsTutorial());
    EXPECT_FALSE(TutorialManager::Instance->currentTutorialBubble);
    EXPECT_TRUE(MainController::Instance->libraryButton->IsActive());
    EXPECT_TRUE(Records().hasGivenPrivacyConsent);
  }

  ObedientPlayer player;
};

TEST_F(JourneyTest, WhoDoesWhatHeIsShownReachesTheFreeMainMenu) { ReachFreeMainMenu(); }

// Then the house rules come with the first tour.
TEST_F(JourneyTest, FromTheMapToo) { ReachFreeMainMenu("MapScene"); }

TEST_F(JourneyTest, InTheLongestLanguageToo) {
  // Set before the first scene loads, so that the whole journey is in this language; the last
  // check shows that nothing on the way has reset it.
  Preferences::Game().SetString("language", "German");
  ReachFreeMainMenu();
  EXPECT_EQ(Localization::Language(), "German");
}

TEST_F(JourneyTest, WhoKnowsTheGameHoldsAButtonAndIsThere) {
  Scenes::Load("SplashScene");
  ASSERT_TRUE(player.Until([] { return Scenes::Current() == "MapScene"; })) << player.log;
  ObedientPlayer::Wait(2);
  const Ref<HoldTrigger> skip = FindComponent<HoldTrigger>();
  ASSERT_TRUE(skip);
  const Vector2 at = ObedientPlayer::At(skip->object);
  // The first hold is too short and must change nothing, which the check at the start of the
  // second round proves. The second is long enough, so the limit lies between 2.8 and 3.1 seconds.
  for (const float seconds : {2.8f, 3.1f}) {
    EXPECT_FALSE(Records().hasShownTutorialIntroduction);
    Input::Press(at);
    ObedientPlayer::Wait(1);
    Input::Press(at, 1);  // another finger changes nothing
    Input::Release(at, 1);
    ObedientPlayer::Wait(seconds - 1);
    Input::Release(at);
  }
  ExpectFreeMainMenu();
  // The skip must outlast the end of the app, not just hold in memory.
  KillAndStartAgain("SplashScene");
  ExpectFreeMainMenu();

  // He has what the lessons would have given him, and whatever explains the game once is silent.
  EXPECT_EQ(Player().unlocks->pouchState->currentFill, 100);
  const std::string taught = ToJson(*Records().tutorialData);
  // Searches the written text for the flags instead of naming them, so a hint that is added later
  // is checked, too. Each piece runs from the name to the next comma or brace and so ends with its
  // value; all must be true but the one for interstitials, which must be false.
  for (size_t from = 0; (from = taught.find("hasShown", from)) != std::string::npos; ++from) {
    const std::string hint = taught.substr(from, taught.find_first_of(",}", from) - from);
    EXPECT_EQ(hint.ends_with("true"), !hint.starts_with("hasShownInterstitials")) << hint;
  }

  Press(MainController::Instance->mapButton);
  ObedientPlayer::Wait(3);
  const Ref<MapController> map = FindComponent<MapController>();
  ASSERT_TRUE(map);
  // With the introduction over there is nothing left to skip, and every chapter is open, not just
  // the next one.
  EXPECT_FALSE(map->skip->IsActive());
  for (const Ref<MapChapterController>& chapter : map->chapters)
    EXPECT_TRUE(chapter->Button->IsInteractable()) << chapter->object->name;
}

struct JourneyWithDetours : JourneyTest, testing::WithParamInterface<int> {};

TEST_P(JourneyWithDetours, WhoDoesntListenCanAlwaysGoOn) {
  RestlessPlayer restless(GetParam());
  player.disturb = [&] {
    if (Scenes::Current() == "GameScene") return PassLesson();
    restless.ActUp();
    // Takes the log over and empties it, so that nothing is written twice.
    player.log += std::exchange(restless.log, "");
  };
  ReachFreeMainMenu();
}
INSTANTIATE_TEST_SUITE_P(Seed, JourneyWithDetours, testing::Range(1, 9));

// The app ends once in each step of each tour: as soon as the step begins, or a little later.
struct JourneyInPieces : JourneyTest, testing::WithParamInterface<int> {};

// The parameter says at which visit to a moment the app is killed, counted from 0. After the
// restart the same moment has a higher count, so it is passed, and the journey can end.
TEST_P(JourneyInPieces, WhoseAppIsKilledGoesOnAndLosesNothing) {
  std::map<std::string, int> visits;
  player.disturb = [&] {
    if (Scenes::Current() == "GameScene") return PassLesson();
    const Held<TutorialState> tour = CurrentTutorialState();
    const Ref<Menu> menu = FindComponent<Menu>();
    // A moment is the scene with the step of the tour, the open menu and a reveal, so a menu that
    // opens within one step counts as a moment of its own.
    const std::string moment = Scenes::Current() +
                               (IsTutorial() && tour ? tour->tutorialType + std::to_string(tour->step) : "") +
                               (menu ? menu->object->name : "") + (FindComponent<Reveal>() ? " reveal" : "");
    if (visits[moment]++ != GetParam()) return;
    player.log += "  is killed in " + moment + "\n";
    KillAndStartAgain("SplashScene");
  };
  ReachFreeMainMenu();
  const Unlocks& unlocks = *Player().unlocks;
  constexpr int gift = 100, spellsOfLessons = 5;
  const int gold = unlocks.pouchState->currentFill;
  EXPECT_LE(gold, gift) << player.log;  // it comes once, and buys one spell at most
  // With all 100 gold left there must be 5 spells; with less, one has been bought, so there must
  // be 6. A gift or spell that was lost or given twice by a restart breaks this.
  EXPECT_EQ(unlocks.GetAllPurchasedSpellCardNames().Count(), spellsOfLessons + (gold < gift)) << player.log;
}
INSTANTIATE_TEST_SUITE_P(Visit, JourneyInPieces, testing::Values(0, 1, 4));

}  // namespace
