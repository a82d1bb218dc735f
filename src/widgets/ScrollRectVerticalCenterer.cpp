/*
 * Works out where a list has to be scrolled for a target row to stand in the middle, then goes
 * there at once or by a tween. Both ways first validate the references and update the layout,
 * because the measurement reads sizes and places that the layout sets.
 */
#include "widgets/ScrollRectVerticalCenterer.h"

#include "platform/base/Log.h"
#include "platform/touch/Layouts.h"
#include "platform/touch/ScrollView.h"

DESCRIBE(ScrollRectVerticalCenterer)

void ScrollRectVerticalCenterer::CenterOnItemInstant(Ref<SceneObject> target) {
  if (!Validate(target)) return;
  Layouts::Update();
  scrollRect->SetPosition(1 - Clamp01(ComputeVerticalNormalizedPosForCenter(target)));
}

void ScrollRectVerticalCenterer::CenterOnItemAnimated(Ref<SceneObject> target, std::optional<float> duration,
                                                      std::optional<Ease> ease) {
  if (!Validate(target)) return;
  Layouts::Update();
  const float to = 1 - Clamp01(ComputeVerticalNormalizedPosForCenter(target));
  // An earlier tween would go on setting the position as well, and the two would pull against each
  // other.
  if (_activeTween) _activeTween->Stop();
  const Ref<ScrollView> view = scrollRect;
  _activeTween = TweenNumber(
      view, [view] { return view->Position(); }, [view](float position) { view->SetPosition(position); }, to,
      duration.value_or(tweenDuration));
  _activeTween->SetEase(ease.value_or(tweenEase));
}

bool ScrollRectVerticalCenterer::Validate(Ref<SceneObject> target) const {
  if (!scrollRect || !scrollRect->content || !target) {
    Log("[ScrollRectVerticalCenterer] Missing references.");
    return false;
  }
  // The measurement is made in the content's space, so a target from elsewhere would give a
  // meaningless place.
  if (!target->IsBelow(*scrollRect->content)) {
    Log("[ScrollRectVerticalCenterer] Target is not a child of the ScrollRect content.");
    return false;
  }
  return true;
}

float ScrollRectVerticalCenterer::ComputeVerticalNormalizedPosForCenter(Ref<SceneObject> target) const {
  const SceneObject& content = *scrollRect->content;
  const float length = content.Size().y, seen = content.Parent()->Size().y;
  // Content that fits its window has no way to scroll, and the division below would be by zero or
  // a negative length.
  if (length <= seen + 0.01f) return 1;
  const float middle = content.WorldToLocal(target->LocalToWorld(target->LocalRect().Center())).y;
  // With content 1000 long, a window of 400 and a target 350 below the top, (350 - 200) / 600 is
  // 0.25 and the result 0.75. Rows near the ends give values outside 0 to 1, which the callers
  // clamp.
  return 1 - (content.LocalRect().Top() - middle - seen / 2) / (length - seen);
}
