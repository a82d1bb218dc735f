/*
 * Builds the taverns, their dealers and the other figures on a tiny screen, and then checks the
 * tavern inside whole runs. The first fixture really draws, because the animations only move what
 * is drawn. It also compares the error log at its end, which is the only check that the test of
 * the rooms has. The second fixture starts and resumes games and looks at which tavern and dealer
 * the table shows.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameState.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/DealerAnimationController.h"
#include "table/tavern/TavernArtController.h"

namespace {

using Mood = DealerAnimationController::DealerAnimationType;

// With a small screen: what isn't drawn doesn't move.
struct TavernTest : testing::Test {
  // The count is taken before the loop starts, so errors of the start are caught too.
  TavernTest() : errors(LogOutput::ErrorCount()) {
    Loop::StartOffScreen({108, 192});
    canvas = SceneObject::New("canvas");
  }
  ~TavernTest() override {
    // The log is compared last, so that errors while closing down count as well.
    Loop::End();
    Window::Close();
    EXPECT_EQ(LogOutput::ErrorCount(), errors);
  }
  int errors;
  Ref<SceneObject> canvas;
};

TEST_F(TavernTest, EachDealerActsAndPullsHimselfTogether) {
  for (const char* name : {"HoerniAnimationNew", "HoerniAnimationOld", "Skeleton", "Automaton", "Mogor",
                           "SoulEater", "GoblinQueen"}) {
    SCOPED_TRACE(name);
    const Ref<SceneObject> dealer = Create(std::string("Dealer/") + name, canvas);
    const Ref<DealerAnimationController> controller = canvas->Add<DealerAnimationController>();
    const Ref<MovieClip> clip = dealer->Get<MovieClip>();
    const auto plays = [&](const char* mood) { return clip->ChildClip(mood)->object->IsActive(); };
    controller->Setup(clip);
    EXPECT_TRUE(plays("idle"));
    EXPECT_GE(clip->ChildClip("idle")->TotalFrames(), 30 * 60);

    const Ref<SceneObject> head = dealer->FindBelow("head");
    Loop::Play(3);
    for (const Mood mood : {Mood::won, Mood::lost}) {
      dealer->name = "nobody";  // makes no sound, and no lightning without a run
      controller->PlayAnimation(mood);
      EXPECT_TRUE(plays(NameOf(mood).c_str()));
      Loop::Play(1.2f);
      EXPECT_NE(head->AnchoredPosition(), Vector2());
      // From a mood the controller first plays a clip in between, wonToIdle or lostToIdle, and
      // reaches idle after it; the 0.8 seconds below are enough for that.
      controller->PlayAnimation(Mood::idle);
      EXPECT_TRUE(plays((NameOf(mood) + "ToIdle").c_str()));
      // A single frame, so that a jump back to the resting pose would still be seen.
      Loop::Tick(1 / 60.0f);
      EXPECT_NE(head->AnchoredPosition(), Vector2()) << "he passes over, he doesn't jump";
      Loop::Play(0.8f);
      EXPECT_TRUE(plays("idle"));
    }
    Destroy(dealer);
    // It sits on the canvas and wouldn't go with the dealer, so the next round would have two.
    Destroy(Ref<Component>(controller));
  }
}

TEST_F(TavernTest, WhatLivesInTheRoomsIsWhole) {  // or the log has an error
  for (int i = 0; i < 7; ++i) Create("Taverns/Tavern" + std::to_string(i), canvas);
  for (const char* name : {"Gnome", "Barkeeper", "Woodlouse", "Landlord"}) Create(name, canvas);
  Loop::Play(0.3f);
}

TEST_F(TavernTest, TheRoomFitsTheScreen) {
  struct Case {
    Vector2 pixels;
    float dotsPerInch, aside, up;
  };
  for (const Case& c :
       {Case{{1080, 2340}, 400, 0, 0}, Case{{1080, 1920}, 400, 0, 180}, Case{{1536, 2048}, 264, 180, 180}}) {
    Screen::Resize(c.pixels, c.dotsPerInch);
    const Ref<SceneObject> sides = Create("Taverns/Tavern3", canvas)->FindBelow("sides");
    // Both are read before the first tick, because the room moves its sides only then. A positive
    // number means outwards for the left side and upwards for the whole: at 1080 x 1920 the sides
    // rise by 180 and nothing goes aside.
    const float left = sides->FindChild("left")->LocalPosition().x, height = sides->LocalPosition().y;
    Loop::Tick(0.1f);
    EXPECT_EQ(left - sides->FindChild("left")->LocalPosition().x, c.aside) << c.pixels.y;
    EXPECT_EQ(sides->LocalPosition().y - height, c.up) << c.pixels.y;
  }
}

struct TavernRunTest : testing::Test, RunFixture {};

TEST_F(TavernRunTest, ATavernThatDoesNotExistIsTheFirstOne) {
  Begin();
  CurrentGame().tavernIndex = 9;
  Start(&Hud(), Hud().CoSetupTavernBg());
  Wait(1.5f);
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(Hud().tavernBgInstance->name, "Taverns/Tavern0");
}

TEST_F(TavernRunTest, ARunGoesOnWhereItWas) {
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) {
    SCOPED_TRACE(NameOf(mode));
    // Relies on the order of the modes: those up to classicDelve are played with the Knight, the
    // later ones with the Imp.
    const bool isClassic = mode <= GameMode::Mode::classicDelve;
    Begin({.mode = mode, .hero = isClassic ? HeroName::Knight : HeroName::Imp, .tavern = 3});
    PersistentDataManager& player = Player();
    player.highscores->GetAscensionHighscoreForHero(HeroName::Imp)->current = 4;
    // The tavern isn't set here, so the 3 expected below has to come from the save.
    const Held<GameState> asked = New<GameState>();  // as the menus ask for it: by its mode alone
    asked->gameMode = CurrentGame().gameMode;
    player.gameState = asked;
    // In the expert mode the saved dealer is one that doesn't exist, and HoerniAnimationNew has to
    // take his place.
    const bool isDealerKnown = mode != GameMode::Mode::expert;  // or the save is damaged
    player.generalSaveData->activeSaveGames[0]->gameState->gameSaveData->dealerAnimationName =
        isDealerKnown ? "Mogor" : "nobody";
    Scenes::Load("GameScene");
    Loop::Tick(1 / 60.0f);
    ASSERT_TRUE(WaitForPlay());
    EXPECT_EQ(Errors(), "");
    EXPECT_EQ(Hud().tavernBgInstance->name, "Taverns/Tavern3");
    EXPECT_TRUE(Hud().dealerAnchor->FindBelow(isDealerKnown ? "Mogor" : "HoerniAnimationNew"));
    EXPECT_EQ(Hud().ascension4Icon->IsActive(), mode == GameMode::Mode::ascension);
  }
}

TEST_F(TavernRunTest, ASetThatEarnsNoDealerSendsNone) {
  Begin();
  AchievementSetData& last = *PlayerUnlocks().achievementSets.Last();
  last.setRewardType = AchievementSetData::SetRewardType::Dealer;  // by a changed save
  last.isUnlocked = last.isActive = true;
  Resume();
  EXPECT_TRUE(Hud().dealerAnchor->FindBelow("HoerniAnimationNew"));
}

}  // namespace
