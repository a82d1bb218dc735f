#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// The way from the icon to the main menu: first the game's sign is seen, then all that lives as long as the
// game is made and the player's data loaded, then the main menu comes, or the run that the command line asks
// for.
class SplashController : public Component {
 public:
  Co CoLoad();
  FIELDS(SplashController)

 protected:
  void OnCreated() override;
  void OnStarted() override;
};
