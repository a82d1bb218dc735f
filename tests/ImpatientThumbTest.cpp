/*
 * Taps quickly at one place of the screen while scenes and menus come and go under it, and judges
 * each tap on a button that answers. Nearly every frame runs through Tick, which notes in seen
 * what lies under the thumb, and Tap compares the outcome of a press with these notes. TapOnAndOn
 * chooses the place and the frame length and fills seen first, so Tap relies on being called from
 * there. The seed drives the choices of place, pace and run endings made here.
 */
#include <gtest/gtest.h>

#include "app/ButtonPress.h"
#include "debug/CollectionOwner.h"
#include "debug/ObedientPlayer.h"
#include "platform/base/Clock.h"
#include "platform/base/DateTime.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Pointer.h"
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

// Somebody taps on and on at one place, three or four times a second, whatever comes in there or is
// uncovered. Nothing is pressed that he can't have aimed at, and what has lain there always answers.
struct ImpatientThumbTest : testing::TestWithParam<int>, StandIns, RunFixture {
  ImpatientThumbTest() : random(GetParam()) {
    DateTime::SetTestTime(DateTime::Of(2026, 6, 3, 12));
    server.players = 5;
    RunMenu::isTestThePlayer = true;
    OwnShareOfCollection(0.5f);
    BeRegularGuest();
    Player().Save();
  }

  Ref<Button> Under() const {
    const Ref<SceneObject> hit = Pointer::HitAt(place);
    return hit ? hit->GetInParents<Button>() : Ref<Button>();
  }
  void Tick() {
    Loop::Tick(frame);
    const Ref<Button> button = Under();
    seen.Add({Clock::Now(), button, button ? ObedientPlayer::At(button->object) : Vector2()});
  }
  void TickFor(float seconds) {
    for (const Clock::Micros end = Clock::Now() + Clock::ToMicros(seconds); Clock::Now() < end;) Tick();
  }
  struct Sight {
    Clock::Micros time;
    Ref<Button> button;  // under his thumb
    Vector2 at;
  };
  // In the frames that came so many seconds ago.
  List<Sight> Seen(double from, double to) const {
    // The older bound comes first: Seen(0.35, 0.15) gives the sights from 0.35 to 0.15 seconds
    // ago, both ends included.
    const auto ago = [](double seconds) { return Clock::Now() - Clock::ToMicros(seconds); };
    return seen.Where([&](const Sight& sight) { return sight.time >= ago(from) && sight.time <= ago(to); });
  }

  void Tap() {
    const Ref<Button> button = Under();
    const bool answers = button && button->Answers() && button->Get<ButtonPress>();
    Input::Press(place);
    // Goes past Tick on purpose of the record: the frame of the press adds no sight, so
    // seen.Last() below still tells where the button lay before the finger came down.
    Loop::Tick(frame);
    if (answers) {
      const bool isPressed = button->Get<ButtonPress>()->mouseDown;
      const std::string name = button->object->Parent()->name + "/" + button->object->name;
      log += (isPressed ? "presses " : "passes ") + name + "\n";
      ++(isPressed ? pressed : passed);
      const Vector2 at = seen.Last().at;
      const auto isIt = [&](const Sight& sight) { return sight.button == button; };
      const auto hasLain = [&](const Sight& sight) { return isIt(sight) && (sight.at - at).Length() < 50; };
      // Between the two checks lies a span where both outcomes are right. A button that came 0.25
      // seconds ago may be pressed, as it was there 0.2 seconds ago, or passed, as it wasn't 0.3
      // seconds ago. One that came 0.1 seconds ago must not be pressed.
      if (isPressed)
        EXPECT_TRUE(Seen(0.35, 0.15).Any(isIt)) << "he can't have meant " << name;
      else
        EXPECT_FALSE(Seen(0.35, 0).All(hasLain)) << "deaf: " << name;
    }
    TickFor(0.05f);
    Input::Release(place);
    Tick();
  }

  void TapOnAndOn() {
    const List<Ref<Button>> buttons = CuriousPlayer::Buttons();
    place = buttons.IsEmpty() ? Vector2() : ObedientPlayer::At(buttons[random.Next(buttons.Count())]->object);
    frame = 1 / float(15 + random.Next(46));
    seen.Clear();
    // Longer than the 0.35 seconds that Tap looks back, so even the first tap after the clearing
    // has a full record.
    TickFor(0.4f);
    // Two to eight taps, each held for 0.05 seconds and followed by a pause of 0.12 to 0.17.
    for (int taps = 2 + random.Next(7); taps > 0; --taps) {
      Tap();
      TickFor(0.12f + float(random.Next(6)) / 100);
    }
  }

  SeededRandom random;
  Vector2 place;
  List<Sight> seen;
  int pressed = 0, passed = 0;
  std::string log;
};

TEST_P(ImpatientThumbTest, PressesOnlyWhatItAimedAt) {
  KillAndStartAgain();
  for (int step = 0; step < 80 && !HasFailure(); ++step) {
    if (IsTutorial() || Scenes::Current() == "MapScene") KillAndStartAgain();
    if (step % 40 == 0) Begin({.mode = GameMode::Mode::standard}, random.Next(1000));
    if (GameController::Instance && Game().canPlay && random.Next(3) == 0) {
      log += "the run ends\n";
      Start(GameController::Instance, Game().CoGameOver(random.Next(2) == 0));
      frame = 0;
      Wait(float(random.Next(30)) / 10);
    }
    TapOnAndOn();
  }
  EXPECT_EQ(Errors(), "");
  std::printf("%d pressed, %d passed\n", pressed, passed);
  // Only the end of the log, at most 2000 characters, is printed; the smaller of both sizes keeps
  // the start from falling below zero.
  if (HasFailure()) std::puts(log.substr(log.size() - std::min<size_t>(log.size(), 2000)).c_str());
}
int FirstSeed() { return Wanted("FROM", 1); }
INSTANTIATE_TEST_SUITE_P(Seed, ImpatientThumbTest,
                         testing::Range(FirstSeed(), FirstSeed() + Wanted("SEEDS", 2)));

}  // namespace
