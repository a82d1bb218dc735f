/*
 * Lets a random player loose on the whole game and checks the back key at any moment: it may close
 * at most one menu, and only one that lies on top, it may cost the player nothing, and it may quit
 * only from a bare main scene. Step() plays on, Surprise() throws something over what is open, and
 * PressBack() notes the state, presses and judges. The seed of the test drives both the player and
 * the test's own choices, and player.log tells what has happened up to a failure.
 */
#include <gtest/gtest.h>

#include "app/Menu.h"
#include "app/Reveal.h"
#include "debug/CollectionOwner.h"
#include "live/CrossPromoManager.h"
#include "mainmenu/MainController.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/App.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"
#include "playerdata/ChallengeData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "standins/StandIns.h"
#include "support/CuriousPlayer.h"
#include "support/RunFixture.h"
#include "support/Wanted.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/RunMenu.h"
#include "tutorial/TutorialManager.h"

namespace {

// Somebody opens everything there is, and presses the back key at any moment, also while chests, gifts and
// pictures of other games fall over what he has open.
struct BackKeyTest : testing::TestWithParam<int>, StandIns, RunFixture {
  BackKeyTest() : player(GetParam()), random(GetParam()) {
    DateTime::SetTestTime(DateTime::Of(2026, 6, 3, 12));
    server.players = 5;
    server.FillShelf();
    RunMenu::isTestThePlayer = true;
    OwnShareOfCollection(0.5f);
    BeRegularGuest();
    // The test begins with KillAndStartAgain(), and only what is saved outlives that.
    Player().Save();
  }

  template <class T>
  static List<Ref<T>> All() {
    List<Ref<T>> all;
    for (const Ref<SceneObject>& root : RootObjects())
      for (const Ref<T>& one : root->GetAllBelow<T>())
        if (one->object->IsActive()) all.Add(one);
    return all;
  }

  // What he would be sorry to lose.
  struct Goods {
    int runs = 0, lostGames = 0, depth = 0, gold = 0, treasure = 0, chests = 0;
    // Compares field by field, so a field that is added here is checked as soon as Owned() fills
    // it.
    bool operator==(const Goods&) const = default;
  };
  static Goods Owned() {
    const GeneralSaveData& save = Records();
    // Goes by position: the values must stand in the order of the fields in Goods, and as all are
    // numbers, a swap would still compile.
    return {save.activeSaveGames.Count(),
            save.challenges.Sum([](const auto& challenge) { return challenge->Lost(); }),
            Player().highscores->delveHighscores.Sum([](const auto& record) { return record->current; }),
            Player().unlocks->pouchState->currentFill,
            save.treasure,
            save.pendingChestUnlockData.Count()};
  }

  void PressBack() {
    // Time stands still meanwhile: what changes now, the key has done, and no chest that opens by itself.
    constexpr float instant = 1e-6f;
    for (int frame = 0; frame < 5; ++frame) Loop::Tick(instant);  // what is under way already comes first
    // All of this is noted before the press, since afterwards the menu in question may no longer
    // answer or exist.
    const List<Ref<Button>> inReach = CuriousPlayer::Buttons();
    const Ref<SceneObject> middle = Pointer::HitAt({});
    const auto open = All<Menu>().Where([](const Ref<Menu>& menu) { return menu->Answers(); });
    // The picture of another game counts as one more thing shown, so the key may quit only when
    // this is 0.
    const int shown = All<Menu>().Count() + All<Reveal>().Count() + bool(FindByName("PromoImage"));
    const Goods before = Owned();
    player.log += "back\n";
    Input::PressBack();
    Loop::Tick(instant);
    EXPECT_TRUE(Owned() == before);
    int closed = 0;
    for (const Ref<Menu>& menu : open) {
      // A menu that is already destroyed is passed over; one that is still there but no longer
      // answers has been closed by the key.
      if (!menu || menu->Answers()) continue;  // one that closes is there for a while
      ++closed;
      player.log += "  closes " + menu->object->name + "\n";
      // A menu may rightly close in three cases: it still hangs above its place, what lay in the
      // middle of the screen was part of it or was the load overlay, or one of its buttons was in
      // reach before the press.
      const bool isComing = menu->object->LocalPosition().y > 1;
      const bool isSeen = middle && (middle->IsBelow(*menu->object) || middle->name == "loadOverlay");
      EXPECT_TRUE(isComing || isSeen || inReach.Any([&](const auto& button) {
        return button->object->IsBelow(*menu->object);
      })) << menu->object->name
          << " closed, though something lay over it: " << (middle ? middle->name : "");
    }
    EXPECT_LE(closed, 1);
    if (!App::IsQuitting()) return;
    EXPECT_TRUE(Scenes::Current() == "MainScene" && shown == 0);
    ++quits;
    player.log += "  quits\n";
    // The game has quit, so it is started again and the remaining steps have something to play.
    KillAndStartAgain();
  }

  void Surprise() {
    // Each of the two comes once in 80 steps on average, so about seven or eight surprises fall
    // into 300 steps.
    switch (random.Next(80)) {
      case 0:
        player.log += "a chest\n";
        Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(
            New<CardData>(CardClass::chest, 0, ChestManager::ChestTypes().First()),
            ChestManager::ChestSource::Challenge, true, false, false, false, false));
        return;
      case 1:
        // One picture at a time.
        if (FindByName("PromoImage")) return;
        player.log += "a picture\n";
        Start(FindComponent<CrossPromoManager>(),
              FindComponent<CrossPromoManager>()->ShowInterstitial(Sprite::Load("Taverns/Outside"), ""));
    }
  }

  void GoToTheTable() {
    static const List<GameMode::Mode> modes{GameMode::Mode::classicDraft, GameMode::Mode::standard,
                                            GameMode::Mode::advanced, GameMode::Mode::standardDelve};
    player.log += "a run\n";
    Begin({.mode = modes[random.Next(modes.Count())]}, random.Next(1000));
  }

  void Step() {
    if (IsTutorial() || Scenes::Current() == "MapScene") KillAndStartAgain();  // he knows the lessons
    // The chance is drawn only at a table where play is possible; there, one step in eight ends
    // the run, won or lost by halves.
    if (GameController::Instance && Game().canPlay && random.Next(8) == 0) {
      const bool isWin = random.Next(2) == 0;
      player.log += isWin ? "wins\n" : "loses\n";
      Start(GameController::Instance, Game().CoGameOver(isWin));
    } else {
      player.PressSomething();
    }
    Wait(float(random.Next(15)) / 10);
  }

  CuriousPlayer player;
  SeededRandom random;
  int quits = 0;
};

TEST_P(BackKeyTest, ItLeavesOnlyWhatLiesOnTop) {
  KillAndStartAgain();
  for (int step = 0; step < 300; ++step) {
    // Steps 0, 60, 120, 180 and 240 begin a run, as random presses alone might seldom get to the
    // table.
    if (step % 60 == 0) GoToTheTable();
    Surprise();
    Step();
    if (random.Next(3) == 0) PressBack();
    // Stops at the first failure, while the end of the log still shows what led to it.
    if (HasFailure() || Errors() != "") FAIL() << Errors() << "\n" << player.log;
  }
  // Chests still waiting would open over the main scene and take the key for themselves. Without
  // them the first press after the start has to quit.
  Records().pendingChestUnlockData.Clear();
  Player().Save();
  KillAndStartAgain();
  const int before = quits;
  PressBack();
  EXPECT_EQ(quits, before + 1);
}
int FirstSeed() { return Wanted("FROM", 1); }
// The end of a Range is left out, so a first seed of 1 gives the seeds 1, 2, 3 and 4.
INSTANTIATE_TEST_SUITE_P(Seed, BackKeyTest, testing::Range(FirstSeed(), FirstSeed() + 4));

}  // namespace
