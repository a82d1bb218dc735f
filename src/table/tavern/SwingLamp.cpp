/*
 * Turns the object between 2 and -2 degrees without end, after a short random wait.
 */
#include "table/tavern/SwingLamp.h"

#include "platform/base/Chance.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"

DESCRIBE(SwingLamp)

void SwingLamp::OnStarted() {
  if (App::IsDrawing()) Start(this, CoSwing());
}

void SwingLamp::OnDestroyed() { StopTweens(this); }

Co SwingLamp::CoSwing() {
  object->SetLocalAngles({0, 0, 2});
  co_await Seconds(Chance::Range(0.1f, 0.5f));
  for (;;)
    for (const float angle : {-2.0f, 2.0f}) {
      TweenAngles(object, {0, 0, angle}, 2)->SetEase(Ease::InOutSine)->SetOwner(this)->SetCalm();
      // A hair longer than the tween, so that one has ended before the next begins.
      co_await Seconds(2.01f);
    }
}
