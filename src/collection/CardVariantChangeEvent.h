#pragma once
#include "platform/base/Event.h"

// Told when the player has chosen another look for one of his spells; the collection then shows it.
struct CardVariantChangeEvent {
  static inline Event<> OnMenuCardVariantChanged;
};
