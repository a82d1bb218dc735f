/*
 * Simulates a rope as points whose speed is not stored but lies in the difference between `_pts`
 * and `_prev`. A frame first lets the points swing and fall, then pulls them back to their
 * distances several times, and only then shows the line and tells the subclass where the end is.
 * OnStarted makes one point more than there are segments, and the later loops rely on that number,
 * so `segmentCount` must not change afterwards.
 */
#include "widgets/UIRope.h"

#include <algorithm>

#include "platform/base/Clock.h"
#include "platform/drawing/Line.h"

DESCRIBE(UIRope)
DESCRIBE(UIRopeDrawer)
DESCRIBE(UIRopeWithKey)

Vector2 UIRope::WorldToLocal(Ref<SceneObject> rect) const {
  return object->WorldToLocal(rect->Position()).XY();
}

void UIRope::OnStarted() {
  segmentCount = std::max(segmentCount, 1);
  _segLen = ropeLength / float(segmentCount);
  const Vector2 start = WorldToLocal(attachPoint);
  for (int i = 0; i <= segmentCount; ++i) _pts.Add(start - Vector2{0, _segLen * float(i)});
  // Equal places mean no speed: the rope starts at rest.
  _prev = _pts;
  _line = object->GetOrAdd<Line>();
  _line->SetPoints(_pts);
}

void UIRope::OnUpdate() {
  if (!attachPoint || (IsEndPinned() && !keyTransform)) return;
  Swing();
  // Setting one link right disturbs its neighbour, so more passes make a stiffer rope.
  for (int i = 0; i < constraintIterations; ++i) HoldTogether();
  ShowWhatMoved();
  EndMoved();
}

void UIRope::Swing() {
  // The step is gravity times time squared: 1000 and a frame of 0.02 seconds give 0.4 units.
  const float fall = gravity * Clock::FrameTime() * Clock::FrameTime();
  for (int i = 1; i <= segmentCount; ++i) {
    const Vector2 now = _pts[i], before = std::exchange(_prev[i], now);
    _pts[i] = now + (now - before) - Vector2{0, fall};
  }
}

void UIRope::HoldTogether() {
  _pts[0] = WorldToLocal(attachPoint);
  if (IsEndPinned()) _pts[segmentCount] = WorldToLocal(keyTransform);
  for (int i = 0; i < segmentCount; ++i) {
    const Vector2 way = _pts[i + 1] - _pts[i];
    const float length = way.Length();
    if (length == 0) continue;  // it has no direction to be stretched in
    // Two points 14 apart with a segment of 10 move 2 units each towards one another. If they are
    // too close, the sign turns and they are pushed apart.
    const Vector2 half = way * (0.5f * (length - _segLen) / length);
    if (i > 0) _pts[i] += half;
    // A pinned end is left alone, like the first point.
    if (i + 1 < segmentCount || !IsEndPinned()) _pts[i + 1] -= half;
  }
}

// A rope at rest trembles by less than anyone sees and asks for no new pictures.
void UIRope::ShowWhatMoved() {
  // Compared with what is drawn, not with the last frame, so a slow drift adds up and is shown in
  // the end.
  constexpr float seen = 0.25f;
  const List<Vector2>& shown = _line->Points();
  for (int i = 0; i <= segmentCount; ++i)
    if ((_pts[i] - shown[i]).Length() > seen) return _line->SetPoints(_pts);
}

void UIRopeWithKey::EndMoved() {
  if (keyTransform) keyTransform->SetPosition(object->LocalToWorld(End()));
}
