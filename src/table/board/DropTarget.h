#pragma once
#include "platform/base/Ref.h"

class LaneController;
class PlayerCardSlot;
class ShopController;

// Where a card is dropped, or held over: at most one of them.
struct DropTarget {
  Ref<LaneController> lane{};
  Ref<PlayerCardSlot> slot{};
  Ref<ShopController> shop{};
  explicit operator bool() const { return lane || slot || shop; }
};
