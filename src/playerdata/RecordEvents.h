#pragma once
#include "platform/base/Event.h"

// Told when other records have taken the place of the player's, as those from the cloud do. Whoever has begun
// something by the old ones begins anew, as at the start of the app.
struct RecordEvents {
  static inline Event<> OnReplaced;
};
