#pragma once
#include "platform/base/Event.h"

class Card;

// What a run tells whoever teaches the player: that a lesson is due in its place, and what has come up for
// which there may be a hint.
struct RunEvents {
  static inline Event<> OnLessonDue;
  // On top of a lane, when play is given back.
  static inline Event<Ref<Card>> OnChestSpawned, OnCrateSpawned;
  // In the middle of a move or a deal.
  static inline Event<Ref<Card>> OnCursedGoldSpawned, OnMonsterInHand;
  static inline Event<> OnOnlySellingLeft;
  static inline Event<> OnPlayGivenBack;  // the others of this moment have been told
};
