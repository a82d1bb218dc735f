/*
 * Runs the game one frame at a time: Frame moves the clock on, has input, components, tweens and
 * routines act, destroys what is doomed, lays out and, if the picture is old, draws. Run drives it
 * from the real clock, or at a fixed pace for a picture; Tick, Play and Skip drive it by hand.
 * They share the flags for paused, running and seen, which End puts back, so a start by hand first
 * ends a run that is still going.
 */
#include "platform/device/Loop.h"

#include <algorithm>
#include <chrono>

#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/motion/Tweens.h"
#include "platform/objects/App.h"
#include "platform/objects/Scheduler.h"
#include "platform/objects/Stage.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Input.h"
#include "platform/touch/Layouts.h"
#include "platform/touch/Pointer.h"

namespace {
bool isSeen = true, isPaused = false, isRunning = false;
bool isSkipping = false;
}  // namespace

void Loop::Frame(Clock::Micros length) {
  Clock::frameMicros = length;
  Clock::now += length;
  ++Clock::frame;
  // Who skips time sees nothing of it; until he presses something, as thousands of runs never do, there is
  // nothing to remember.
  const bool isTouched = Input::SinceLastPress() < Clock::Seconds();
  if (isSkipping && !isTouched)
    Pointer::Forget();
  else
    Pointer::Remember();
  Stage::DestroyDoomed();
  Scenes::LoadRequested();

  Input::Dispatch();
  Stage::UpdateComponents();
  Tweens::Advance();
  Scheduler::RunFrame();
  // Routines that run here may doom more objects, so both steps repeat until none is left; layout
  // and drawing then meet nothing doomed.
  do {
    Stage::DestroyDoomed();
    Scheduler::RunReady();
  } while (Stage::HasDoomed());
  Stage::StartComponents();
  Layouts::Update();
  // An unseen frame leaves the picture marked old, so the first seen one draws it.
  if (App::isDrawing && isSeen && Stage::IsPictureOld()) {
    Stage::PictureDrawn();
    Renderer::Get().DrawFrame();
    Window::Show();
  }
  Scheduler::RunFrameEnd();
}

void Loop::Pause() {
  if (std::exchange(isPaused, true)) return;
  Stage::TellAll(Stage::Notice::Paused);
  App::onPaused.Raise();
  Files::WaitForDisk();  // the system may end the app at any moment from now on
}

void Loop::Resume() {
  if (!std::exchange(isPaused, false)) return;
  // Without this a still scene would not be drawn again after the pause.
  Stage::PictureChanged();
  App::onResumed.Raise();
  Stage::TellAll(Stage::Notice::Resumed);
}

void Loop::End() {
  Stage::TellAll(Stage::Notice::Quitting);
  App::onQuitting.Raise();
  StopAllTweens();
  Stage::DestroyEverything();
  Scenes::Forget();
  Input::Forget();
  Pointer::Forget();
  // Comes after the quitting notices and the destroying, so that what they write reaches the disk
  // too.
  Files::WaitForDisk();
  isRunning = isPaused = App::isQuitting = false;
  isSeen = true;
}

// While the player thinks, lamps swing and dust drifts: half the pictures do for that.
static int FramesPerSecond() {
  // Run plays no frames during a pause; this is only how often it looks for events.
  if (isPaused) return 10;
  return Input::IsResting() ? std::min(30, Screen::FrameRate()) : Screen::FrameRate();
}

int Loop::Run(const Options& options) {
  const bool isPicture = !options.picture.empty();
  // A picture needs no lock, so it can be made while the game is open.
  if (!isPicture && !Files::LockFolder()) throw Gone("the game is already open");
  Window::Open("Brindlemoor", options.pixels, isPicture);
  Renderer::Get().Start();
  App::isDrawing = isRunning = true;
  if (options.onStarted) options.onStarted();
  if (!options.show.empty())
    Scenes::Show(options.show);
  else if (!options.scene.empty())
    Scenes::Load(options.scene);

  constexpr Clock::Micros frame = 1000000 / 60;
  if (options.isReady) {
    isSeen = false;
    while (!App::isQuitting && !options.isReady()) Frame(frame);
    isSeen = true;
  }
  if (isPicture) {
    // One second makes 1000000 / 16666 = 60 frames; the default of 0 makes the least, two.
    const int64_t frames = std::max<int64_t>(2, Clock::ToMicros(options.pictureAfter) / frame);
    for (int64_t i = 1; i <= frames && !App::isQuitting; ++i) {
      isSeen = i == frames;  // nobody looks at those before
      Frame(frame);
    }
    const bool isSaved =
        Renderer::Get().SavePicture(options.picture, int(options.pixels.x), int(options.pixels.y));
    if (!isSaved) LogError("can't write the picture " + options.picture);
    End();
    Window::Close();
    return isSaved ? App::exitStatus : 1;
  }

  using Time = std::chrono::steady_clock;
  Time::time_point last = Time::now();
  while (!App::isQuitting) {
    Window::WaitForFrame(FramesPerSecond());
    Window::HandleEvents();
    if (isPaused) {
      // Keeps the pause out of the next frame's length.
      last = Time::now();
      continue;
    }
    const Time::time_point now = Time::now();
    // The clamp below lets a frame count for at most a tenth of a second: after a stall of two
    // seconds the game moves on by 0.1, not by 2.
    const auto length = std::chrono::duration_cast<std::chrono::microseconds>(now - last).count();
    last = now;
    // Whatever goes wrong, the player's game goes on.
    CallGuarded("frame", {}, [&] { Frame(std::clamp<Clock::Micros>(length, 1, 100000)); });
  }
  End();
  Window::Close();
  return App::exitStatus;
}

// ---------------------------------------------------------------- by hand

void Loop::StartWithoutScreen() {
  if (isRunning) End();
  Clock::now = Clock::frameMicros = Clock::frame = 0;
  isRunning = true;
  App::isDrawing = false;
}

void Loop::StartUnseen() {
  StartWithoutScreen();
  // Whatever asks isDrawing acts as if there were a screen, while isSeen keeps Frame from the
  // renderer, which was never started here.
  App::isDrawing = true;
  isSeen = false;
}

void Loop::StartOffScreen(Vector2 pixels) {
  if (isRunning) End();
  Window::Open("Brindlemoor", pixels, true);
  Renderer::Get().Start();
  App::isDrawing = isRunning = true;
}

void Loop::Tick(float seconds) { Frame(Clock::ToMicros(seconds)); }

void Loop::Play(float seconds, float frame) {
  // The last frame is cut to end exactly on time: 0.25 seconds in frames of 0.1 are played as 0.1,
  // 0.1 and 0.05.
  const Clock::Micros end = Clock::Now() + Clock::ToMicros(seconds);
  while (Clock::Now() < end) Frame(std::min(Clock::ToMicros(frame), end - Clock::Now()));
}

void Loop::Skip() {
  constexpr Clock::Micros frame = 1000000 / 60;
  const Clock::Micros next = std::min(Scheduler::TimeToNext(), Tweens::TimeToNext());
  isSkipping = true;
  // Something due in 5 seconds makes one frame of 5 seconds. The cap is an hour, so what is due in
  // two and a half hours takes three calls.
  Frame(std::clamp<Clock::Micros>(next, frame, 3600 * Clock::Micros(1000000)));
  isSkipping = false;
}
