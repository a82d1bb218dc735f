#pragma once
#include <functional>
#include <string>

#include "platform/base/Clock.h"
#include "platform/base/Geometry.h"

// Runs the frames: input, updates, tweens, routines, destroying, layout, drawing, end-of-frame waits. The
// window's main function calls `Run`; a test moves the clock by hand.
class Loop {
 public:
  struct Options {
    std::string scene = "SplashScene";
    std::string show;                 // a template to look at instead of a scene
    std::string picture;              // draw off screen, write this file and end
    float pictureAfter = 0;           // seconds of play before it
    Vector2 pixels{1080, 1920};       // of the window or the picture
    std::function<void()> onStarted;  // the game's own start, before the first scene
    // Asked before each frame until it says yes: what leads up to that moment is played unseen, at once.
    std::function<bool()> isReady;
  };
  static int Run(const Options& options);  // the process's exit status

  // ---- for tests and benchmarks
  static void StartWithoutScreen();            // the clock begins anew
  static void StartUnseen();                   // the same, with all effects, as if somebody looked
  static void StartOffScreen(Vector2 pixels);  // drawn, but not shown; `Window::Close` after `End`
  static void Tick(float seconds);             // one frame that counts that long, as it is: no cap
  static void Play(float seconds, float frame = 1 / 60.0f);  // many frames
  static void Skip();  // one frame that lasts until something is due: plays a run in milliseconds
  static void Pause();
  static void Resume();
  static void End();  // everything is destroyed; the next start is a fresh one

 private:
  static void Frame(Clock::Micros length);
};
