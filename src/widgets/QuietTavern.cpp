/*
 * Switches between two clips on one object and fades it in. Wait and Show(true) both go through
 * Come and differ in the clip and the delay; Show(false) just switches the object off.
 */
#include "widgets/QuietTavern.h"

#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/MovieClip.h"

DESCRIBE(QuietTavern)

void QuietTavern::Wait() { Come(waiting, 1.2f); }

void QuietTavern::Show(bool hasNoRows) {
  if (hasNoRows)
    Come(asleep, 0);
  else
    object->SetActive(false);
}

void QuietTavern::Come(const Ref<MovieClip>& mood, float delay) {
  const Ref<CanvasGroup> group = object->GetOrAdd<CanvasGroup>();
  // Only an object that was off starts from nothing. If the mood changes in full view, alpha stays
  // where it is and nothing blinks.
  if (!object->IsSwitchedOn()) group->SetAlpha(0);
  object->SetActive(true);
  for (const Ref<MovieClip>& clip : {waiting, asleep}) clip->object->SetActive(clip == mood);
  mood->GoToAndPlay(1);
  StopTweens(group);
  TweenFade(group, 1, 0.4f)->SetDelay(delay);
}
