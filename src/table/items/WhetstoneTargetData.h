#pragma once
#include "platform/base/Ref.h"

class Card;

// A card that the item Whetstone would hit as well, and for how much.
struct WhetstoneTargetData {
  Ref<Card> targetCard;
  int damage = 0;
};
