#pragma once
#include <string>
#include <string_view>

#include "platform/base/Event.h"
#include "platform/base/Pending.h"
#include "platform/objects/Routine.h"

// The scenes of content/scenes: "SplashScene", "MainScene", "MapScene", "GameScene".
class Scenes {
 public:
  static const std::string& Current();

  // Loads in the next frame: the old scene's objects are disabled and destroyed first, then the new ones
  // are created, then `onLoaded` is raised, then they are started. Who waits goes on after that.
  static Held<Pending> Load(std::string name);
  static Event<std::string> onLoaded;
  static Co CoWaitFor(std::string name);  // until that scene is current; it looks only when one has loaded

 private:
  friend class Loop;
  static void LoadRequested();                // between two frames
  static void Forget();                       // there is none, and none is wanted
  static void Show(const std::string& from);  // a bare scene with one template in its middle
};
