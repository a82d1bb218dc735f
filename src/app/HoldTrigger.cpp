/*
 * Adds up frame time while a pointer stays down; at `holdTime` it records the introduction as
 * shown, saves and loads the main scene. A pointer that lifts or leaves sets the count back to
 * zero.
 */
#include "app/HoldTrigger.h"

#include "app/LoadManager.h"
#include "platform/base/Clock.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(HoldTrigger, holdTime)

void HoldTrigger::OnPointerDown(const PointerEvent&) {
  holdTimer = 0;
  isHolding = true;
}

void HoldTrigger::ResetHold() {
  holdTimer = 0;
  isHolding = false;
}

void HoldTrigger::OnUpdate() {
  if (!isHolding) return;
  holdTimer += Clock::FrameTime();
  if (holdTimer < holdTime) return;
  // Reset first, or a finger that stays down would complete again in the next frame.
  ResetHold();
  OnHoldComplete();
}

void HoldTrigger::TriggerAction() {
  PersistentDataManager& player = *PersistentDataManager::Instance;
  player.generalSaveData->hasShownTutorialIntroduction = true;
  player.Save();
  LoadManager::Instance->LoadScene("MainScene", 350);
}
