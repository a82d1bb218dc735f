/*
 * Counts how long one finger stays down and shows the share of holdTime in the fill image. When
 * the time is up, the tutorial is marked as skipped and the main scene loads; letting go or
 * sliding off earlier empties the image again.
 */
#include "tutorial/map/HoldTrigger.h"

#include "app/LoadManager.h"
#include "platform/base/Clock.h"
#include "platform/drawing/Image.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"

DESCRIBE(HoldTrigger)

void HoldTrigger::OnPointerDown(const PointerEvent& event) {
  if (isHolding) return;
  holdTimer = 0;
  isHolding = true;
  finger = event.finger;
}

void HoldTrigger::LetGo(const PointerEvent& event) {
  if (isHolding && event.finger == finger) ResetHold();
}

void HoldTrigger::ResetHold() {
  holdTimer = 0;
  isHolding = false;
  Fill(0);
}

void HoldTrigger::Fill(float part) {
  if (fill) fill->SetFilledPart(part);
}

void HoldTrigger::OnUpdate() {
  if (!isHolding) return;
  holdTimer += Clock::FrameTime();
  Fill(holdTimer / holdTime);
  if (holdTimer < holdTime) return;
  // Ends the hold before the action, so that one press triggers it once. This also empties the
  // image, hence the refill after it.
  ResetHold();
  Fill(1);  // until the scene has gone
  OnHoldComplete();
}

void HoldTrigger::TriggerAction() {
  {
    const OneSave together;
    GeneralSaveData& player = Records();
    player.hasShownTutorialIntroduction = true;
    player.tutorialData->SkipAll();
  }
  LoadManager::Instance->LoadScene("MainScene", 350);
}
