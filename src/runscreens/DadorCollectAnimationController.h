#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

// The gnome who collects what doesn't fit into the player's bag after a won run.
class DadorCollectAnimationController : public Component {
 public:
  Co CoPlayAnimation(int dadorStealAmount);
  FIELDS(DadorCollectAnimationController)
};
