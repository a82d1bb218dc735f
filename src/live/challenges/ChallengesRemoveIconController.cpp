/*
 * Switches a cross between full strength and 0.2, with a shake at each switch that starts from the
 * scale stored in OnCreated, so that interrupted shakes don't add up.
 */
#include "live/challenges/ChallengesRemoveIconController.h"

#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(ChallengesRemoveIconController)

void ChallengesRemoveIconController::OnCreated() { orgScale = xIcon->object->Parent()->LocalScale(); }

void ChallengesRemoveIconController::Toggle(bool to) {
  isActive = to;
  const Ref<SceneObject> shaken = xIcon->object->Parent();
  StopTweens(shaken);
  shaken->SetLocalScale(orgScale);  // a quick finger comes while it still shakes
  TweenShakeScale(shaken, 0.3f, {0.3f, 10, 90, true})->SetEase(Ease::OutBounce);
  TweenFade(xIcon, isActive ? 1 : 0.2f, 0.2f)->SetEase(Ease::OutSine);
}
