/*
 * Flies an object with a trail along a bent path between two others and then gives it back to its
 * pool. The coroutine turns both places into the canvas's space, picks a middle point to one side
 * and leaves the movement to UIPathTweener, which lays a quadratic Bezier curve out as a chain of
 * short tweens. The trail is on only during the flight and shortly after it.
 */
#include "widgets/UIPathTrailController.h"

#include <cmath>
#include <numbers>

#include "platform/base/Chance.h"
#include "platform/drawing/Line.h"
#include "platform/scenes/Pool.h"

DESCRIBE(UIPathTrailController)

void UIPathTrailController::OnCreated() {
  trail->SetEnabled(false);
  trail->Clear();
}

Co UIPathTrailController::CoMovePathBetweenUIPositions(Vector3 startUI, Vector3 endUI,
                                                       Ref<SceneObject> startTrans,
                                                       Ref<SceneObject> endTrans) {
  trail->Clear();
  // The two vectors serve only for this comparison; the path itself is taken from the objects. The
  // early way out also has to give the object back.
  if (startUI == endUI || !startTrans || !endTrans) {
    Pool::GiveBack(object);
    co_return;
  }
  const float duration = Chance::Range(0.25f, 0.55f);
  const Ref<SceneObject> canvas = FindByTag("UICanvas");
  const Vector2 startPos = canvas->WorldToLocal(startTrans->Position()).XY();
  const Vector2 endPos = canvas->WorldToLocal(endTrans->Position()).XY();

  // The path swings out to one side, across its main direction.
  Vector2 midPos = (startPos + endPos) / 2;
  // At least 150 units to either side, so the path is never almost straight.
  const float swing =
      Chance::Range(1, 101) < 50 ? Chance::Range(150.0f, 200.0f) : Chance::Range(-200.0f, -150.0f);
  // From (0, 0) to (300, 100) the way is flat, so y is shifted: a swing of 160 turns the middle
  // (150, 50) into (150, 210). The curve goes only half as far out, through (150, 130).
  const bool isSteep = std::abs(endPos.y - startPos.y) > std::abs(endPos.x - startPos.x);
  (isSteep ? midPos.x : midPos.y) += swing;

  // The object jumps to its start while the trail is off, and the trail is cleared once more when
  // it comes on, so that no streak is drawn from the old place.
  object->SetAnchoredPosition(startPos);
  co_await FrameEnd();
  trail->SetEnabled(true);
  trail->Clear();
  UIPathTweener::BezierSequence(object, startPos, midPos, endPos, duration, Ease::InOutSine, 20);
  // The trail stays on for 0.4 seconds after the arrival before it is cut off.
  co_await Seconds(duration + 0.4f);
  trail->SetEnabled(false);
  trail->Clear();
  Pool::GiveBack(object);
}

// Straight down, atan2 gives -90 degrees, which becomes 270.
float UIPathTrailController::Angle360(Vector2 from, Vector2 to) {
  const float angle = std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>;
  return angle < 0 ? angle + 360 : angle;
}

Vector2 UIPathTweener::QuadBezier(Vector2 p0, Vector2 p1, Vector2 p2, float t) {
  return p0 * ((1 - t) * (1 - t)) + p1 * (2 * (1 - t) * t) + p2 * (t * t);
}

// The pieces take equal times and run linearly, so that the flyer does not slow down at their
// joints; the ease is laid over the whole chain.
void UIPathTweener::BezierSequence(Ref<SceneObject> flyer, Vector2 p0, Vector2 p1, Vector2 p2, float duration,
                                   Ease ease, int segments) {
  flyer->SetAnchoredPosition(p0);
  TweenSequence path;
  for (int i = 1; i <= segments; ++i)
    path.Append(TweenAnchoredPosition(flyer, QuadBezier(p0, p1, p2, float(i) / segments), duration / segments)
                    ->SetEase(Ease::Linear));
  path.Play(flyer)->SetEase(ease);
}
