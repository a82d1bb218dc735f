#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Shows the game's name for a moment, then lets the player go on where he was. It sits in the start scene,
// below which all long-lived managers are made.
class StartUp : public Component {
 public:
  float seconds = 0.6f;
  FIELDS(StartUp)

 protected:
  void OnStarted() override;

 private:
  Co CoBegin();
};
