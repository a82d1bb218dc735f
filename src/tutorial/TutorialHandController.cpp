/*
 * Moves a hand from one place to another over and over. The loop has no end of its own; it runs
 * until the hand is destroyed.
 */
#include "tutorial/TutorialHandController.h"

#include "app/FMODAudioManager.h"
#include "platform/motion/Tween.h"

DESCRIBE(TutorialHandController)

Co TutorialHandController::CoStartHandDrag(Vector3 fromPostion, Vector3 toPosition) {
  object->SetParent(FindByTag("UICanvas"));
  object->SetLocalScale(1);
  for (;;) {
    object->SetPosition(fromPostion);
    PlaySound(FMODAudioManager::FMODSoundEvent::TutorialHandMoves);
    TweenPosition(object, toPosition, 1)->SetEase(Ease::InOutSine);
    // Longer than the tween by 0.2 seconds, so the hand rests at its goal before it jumps back.
    co_await Seconds(1.2f);
    object->SetPosition(fromPostion);
    co_await Seconds(0.2f);
  }
}
