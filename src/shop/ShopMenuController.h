#pragma once
#include "app/Menu.h"
#include "platform/base/Event.h"

// The merchant's shop. For now only what it hears of.
class ShopMenuController : public Menu {
 public:
  static inline Event<> OnUpdateCurrencyUI;      // the player's gold or treasure has changed
  static inline Event<> OnSpellVariantUnlocked;  // by a chest
};
