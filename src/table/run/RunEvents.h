#pragma once
#include "platform/base/Event.h"

class Card;

// What a run tells whoever teaches the player: that a lesson is due in its place, and what has come up for
// which there may be a hint.
struct RunEvents {
  static inline Event<> OnLessonDue;
  static inline Event<Ref<Card>> OnChestSpawned,
      OnCrateSpawned;  // it lies on top, and play has been given back
  static inline Event<Ref<Card>> OnCursedGoldSpawned, OnMonsterInHand;  // in the middle of a move or a deal
  static inline Event<> OnOnlySellingLeft;
  static inline Event<> OnPlayGivenBack;  // after all that
};
