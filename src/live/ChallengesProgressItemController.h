#pragma once
#include "platform/base/Event.h"

// The list of a challenge's attempts. For now there is only its notice that one of them has changed.
struct ChallengesProgressItemController {
  static inline Event<> OnChallengeStatusUpdated;
};
