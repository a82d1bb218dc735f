/*
 * Shows the clip "sleep" when the pouch's fill is exactly 1 and "idle" otherwise, at the start and
 * at each reset event while the component is enabled.
 */
#include "table/tavern/VevozoAnimationController.h"

#include "platform/scenes/MovieClip.h"
#include "playerdata/EconomyData.h"
#include "playerdata/Unlocks.h"
#include "table/run/RunAccess.h"

DESCRIBE(VevozoAnimationController)

void VevozoAnimationController::OnEnabled() {
  OnVevozoReset.Join(this, [this] { HandleOnVevozoReset(); });
}

void VevozoAnimationController::OnDisabled() { OnVevozoReset.Leave(this); }

void VevozoAnimationController::HandleOnVevozoReset() {
  const bool isFull = EconomyData::GetPouchFillPercent(PlayerUnlocks().pouchState) == 1;
  clip->GoToAndStop(isFull ? "sleep" : "idle");
}
