/*
 * Stops the object's running tweens and puts its scale back to 1 before it shakes, so that a jolt
 * cut short leaves no wrong size behind.
 */
#include "widgets/Jolt.h"

#include "platform/motion/Tween.h"

void Jolt(const Ref<SceneObject>& object, float seconds, float strength) {
  StopTweens(object);
  object->SetLocalScale(1);
  TweenShakeScale(object, seconds, {.strength = strength})->SetEase(Ease::OutBounce);
}
