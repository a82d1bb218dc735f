#pragma once
#include "platform/base/List.h"
#include "platform/base/Ref.h"

class Card;

// What a spell would touch, for the preview while it is held.
struct SpellTargetInfo {
  bool canTargetAllLanes = false;
  List<Ref<Card>> targetCards;
};
