#pragma once
#include <optional>

#include "platform/base/Fields.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"

class ScrollView;

// Scrolls a list so that one of its rows stands in the middle. Positions count from 1, the top, to 0.
class ScrollRectVerticalCenterer : public Component {
 public:
  FIELDS(ScrollRectVerticalCenterer)
  FIELD(Ref<ScrollView>, scrollRect);
  FIELD(float, tweenDuration) = 0.25f;
  FIELD(Ease, tweenEase) = Ease::OutCubic;

  void CenterOnItemAnimated(Ref<SceneObject> target, std::optional<float> duration = {},
                            std::optional<Ease> ease = {});
  void CenterOnItemInstant(Ref<SceneObject> target);
  bool Validate(Ref<SceneObject> target) const;
  float ComputeVerticalNormalizedPosForCenter(Ref<SceneObject> target) const;

 private:
  Held<Tween> _activeTween;
};
