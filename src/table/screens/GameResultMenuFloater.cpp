/*
 * Plays a banner animation once and then destroys its own object. Setup records how each part
 * looks when unfolded, shrinks and shifts it, and starts the coroutine. That unfolds the parts in
 * list order, holds, folds them in reverse and ends after about 4.8 seconds.
 */
#include "table/screens/GameResultMenuFloater.h"

#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"

DESCRIBE(GameResultMenuFloater)

namespace {
constexpr float moving = 0.7f;
Vector3 Along(const Ref<SceneObject>& object, Vector2 way) { return object->LocalPosition() + Vector3(way); }
}  // namespace

void GameResultMenuFloater::Setup() {
  canvas->hasOwnOrder = true;
  canvas->SetSortingOrder(220);
  const auto add = [&](const Ref<SceneObject>& object, Vector2 way, float seconds) {
    // The scale has to be recorded before the next line sets it to 0, as Unfold grows the part
    // back to it.
    parts.Add({object, object->LocalScale(), way, seconds});
    object->SetLocalScale(0);
    // Each part starts one way short of its place: a logo laid out at y 300 waits at 200 and
    // unfolds back to 300.
    object->SetLocalPosition(Along(object, -way));
  };
  add(logo, {0, 100}, 0.6f);
  add(banner, {0, 100}, 0.6f);
  add(ornaL, {-100, 0}, 0.5f);
  add(ornaR, {100, 0}, 0.5f);
  add(ornaTopL, {}, 0.6f);
  add(ornaTopR, {}, 0.6f);
  add(ornaBottomL, {0, -100}, 0.7f);
  add(ornaBottomR, {0, -100}, 0.7f);
  shine->SetLocalScale(0);
  Start(this, CoDisplayFloater());
}

void GameResultMenuFloater::Unfold(int from, int count) const {
  for (const Part& part : parts.Slice(from, count)) {
    TweenScale(part.object, part.scale, part.seconds)->SetEase(Ease::OutBack);
    if (part.way != Vector2())
      TweenLocalPosition(part.object, Along(part.object, part.way), moving)->SetEase(Ease::OutBack);
  }
}

// The target is measured from where the part is now, so the unfolding must be over by then; the
// pause of 3 seconds outlasts the 0.7 second moves.
void GameResultMenuFloater::Fold(int from, int count) const {
  for (const Part& part : parts.Slice(from, count)) {
    TweenScale(part.object, 0, part.seconds)->SetEase(Ease::InBack);
    if (part.way != Vector2())
      TweenLocalPosition(part.object, Along(part.object, -part.way), moving)->SetEase(Ease::InBack);
  }
}

Co GameResultMenuFloater::CoDisplayFloater() {
  constexpr float beat = 0.1f;
  Unfold(0, 1);
  co_await Seconds(beat);
  Unfold(1, 1);
  co_await Seconds(beat);
  TweenScale(shine, {3, 3, 0}, 1);
  TweenLocalAngles(shine, {0, 0, 90}, 2)->SetEase(Ease::InOutSine);
  // These are places in parts: 2 and 3 are the side ornaments, 4 and 5 the top ones, 6 and 7 the
  // bottom ones. Changing the order of the add calls in Setup changes who comes when.
  for (const int pair : {2, 4, 6}) {
    Unfold(pair, 2);
    co_await Seconds(pair < 6 ? beat : 3);
  }
  TweenScale(shine, 0, 1)->SetEase(Ease::InOutSine);
  for (const int pair : {6, 4, 2}) {
    Fold(pair, 2);
    co_await Seconds(beat);
  }
  Fold(1, 1);
  co_await Seconds(beat);
  Fold(0, 1);
  co_await Seconds(1);
  Destroy(object);
}
