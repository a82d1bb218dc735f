#pragma once
#include "platform/Component.h"
#include "platform/Fields.h"

// The characters and curtains around the board, in their first form: they keep their names and their time,
// their looks follow.

class DealerAnimationController : public Component {
 public:
  ENUM(DealerAnimationType, idle, lost, won, lostToIdle, wonToIdle)
  void PlayAnimation(DealerAnimationType dealerAnimationType);
  FIELDS(DealerAnimationController)
};

class DadorBeerAnimationController : public Component {
 public:
  ENUM(AnimationType, empty, idle, serve, clear)
  void PlayAnimation(AnimationType animationType);
  FIELDS(DadorBeerAnimationController)
};

class DadorCollectAnimationController : public Component {
 public:
  Co CoPlayAnimation(int dadorStealAmount);
  FIELDS(DadorCollectAnimationController)
};

class ClothRollUIController : public Component {
 public:
  int lastOffset = 0;
  void SetRollAnimToOffset(int lowestCommonBlockOffset);
  FIELDS(ClothRollUIController)
};

class RollUIAnimationController : public Component {
 public:
  bool isCompleted = false;
  Co CoDisplayRollAnimation();
  FIELDS(RollUIAnimationController)
};
