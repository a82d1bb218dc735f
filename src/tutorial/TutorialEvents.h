#pragma once
#include "platform/base/Event.h"

// The events by which the rest of the game lets the current lesson go on.
struct TutorialEvents {
  static inline Event<> OnTutorialBubbleConfirmed;
};
