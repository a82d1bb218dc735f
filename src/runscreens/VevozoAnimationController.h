#pragma once
#include "platform/Component.h"
#include "platform/Event.h"

// Vevozo, the bag that keeps the player's gold, as a character.
class VevozoAnimationController : public Component {
 public:
  static inline Event<> OnVevozoReset;
};
