/*
 * Gives the scenery components minimal bodies: the plain calls show nothing, and the two
 * coroutines last one frame, so whoever awaits them still gives up a turn.
 */
#include "runscreens/Scenery.h"

DESCRIBE(DealerAnimationController)
DESCRIBE(DadorBeerAnimationController)
DESCRIBE(DadorCollectAnimationController)
DESCRIBE(ClothRollUIController)
DESCRIBE(RollUIAnimationController)

void DealerAnimationController::PlayAnimation(DealerAnimationType) {}
void DadorBeerAnimationController::PlayAnimation(AnimationType) {}
Co DadorCollectAnimationController::CoPlayAnimation(int) { co_await NextFrame(); }
void ClothRollUIController::SetRollAnimToOffset(int lowestCommonBlockOffset) {
  lastOffset = lowestCommonBlockOffset;
}
Co RollUIAnimationController::CoDisplayRollAnimation() {
  // Set before the wait, so it already reads true during that frame.
  isCompleted = true;
  co_await NextFrame();
}
