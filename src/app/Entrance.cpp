/*
 * Notes the object's place at the start, shifts it by `from` and tweens it back; during the delay
 * it already waits at the shifted place.
 */
#include "app/Entrance.h"

#include "platform/motion/Tween.h"

DESCRIBE(Entrance, from, after, seconds)

void Entrance::OnStarted() {
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition(place + from);
  TweenLocalPosition(object, place, seconds)->SetEase(Ease::OutBack)->SetDelay(after);
}
