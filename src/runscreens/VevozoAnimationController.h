#pragma once
#include "platform/base/Event.h"
#include "platform/objects/Component.h"

// Vevozo, the bag that keeps the player's gold, as a character.
class VevozoAnimationController : public Component {
 public:
  static inline Event<> OnVevozoReset;
};
