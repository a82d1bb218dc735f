/*
 * Sends `assel` from one anchor to the other again and again, with a random walking time and a
 * random pause, as long as there is drawing at all.
 */
#include "table/tavern/AsselWalkAnimation.h"

#include "platform/base/Chance.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"

DESCRIBE(AsselWalkAnimation)

void AsselWalkAnimation::OnStarted() {
  assel->SetLocalScale(0);
  PutAtStart();
  if (App::IsDrawing()) Start(this, CoWalk());
}

void AsselWalkAnimation::PutAtStart() {
  assel->SetLocalPosition(startAnchor->Position() * SceneObject::canvasUnitsPerWorldUnit);
}

Co AsselWalkAnimation::CoWalk() {
  constexpr float size = 0.5f, moment = 0.2f;
  for (;;) {
    const float duration = Chance::Range(7.0f, 10.0f);
    assel->SetActive(true);
    PutAtStart();
    TweenScale(assel, size, moment)->SetEase(Ease::OutBounce);
    TweenPosition(assel, endAnchor->Position(), duration)->SetEase(Ease::InOutSine)->SetCalm();
    // Shrinking takes the last 0.2 seconds of the walk: of 8 seconds 7.8 are waited here, so the
    // walker is gone just as it arrives.
    co_await Seconds(duration - moment);
    co_await TweenScale(assel, 0, moment)->SetEase(Ease::InSine);
    assel->SetActive(false);  // nobody draws what can't be seen
    co_await Seconds(float(Chance::Range(10, 25)) - moment);
  }
}
