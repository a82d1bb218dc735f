#pragma once
#include "platform/List.h"
#include "platform/Ref.h"

class Card;

// What a spell would touch, for the preview while it is held.
struct SpellTargetInfo {
  bool canTargetAllLanes = false;
  List<Ref<Card>> targetCards;
};
