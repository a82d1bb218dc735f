/*
 * Waits one frame and ends, whatever amount it is given.
 */
#include "runscreens/DadorCollectAnimationController.h"

DESCRIBE(DadorCollectAnimationController)

Co DadorCollectAnimationController::CoPlayAnimation(int) { co_await NextFrame(); }
