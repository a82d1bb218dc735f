#pragma once
#include "platform/base/Event.h"

// Told whenever the marks on the menus' buttons may have changed.
struct NotificationEvents {
  static inline Event<> OnMenuNotificationUpdated;
};
