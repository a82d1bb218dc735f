#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class MovieClip;

// Who sits across the table: he waits, laughs at a lost hero, sinks behind the table when the player wins.
// `UIController` seats one at the start of a run.
class DealerAnimationController : public Component {
 public:
  ENUM(DealerAnimationType, idle, lost, won, lostToIdle, wonToIdle)  // `lost`: the dealer has

  Ref<MovieClip> dealerClip;
  DealerAnimationType currentDealerAnimationType = DealerAnimationType::idle;

  void Setup(Ref<MovieClip> clip);
  void PlayAnimation(DealerAnimationType dealerAnimationType);
  Co CoPlayAnimation(DealerAnimationType type);
  static DealerAnimationType GetTransition(DealerAnimationType current);
  float TryPlayClip(DealerAnimationType type);  // its length in seconds; 0 when there is none
  FIELDS(DealerAnimationController)

 private:
  void PlayDealerSound(const char* ending);
  void Spark();  // a machine that loses
};
