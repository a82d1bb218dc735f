/*
 * Plays one flight of a pooled coin from start to end: up with a growing scale, down again, then
 * back to the pool. The shadow slides away from the coin on the way up and returns under it.
 */
#include "table/cards/CoinAnimationController.h"

#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"

DESCRIBE(CoinAnimationController)

Co CoinAnimationController::CoDisplay() {
  const Ref<SceneObject> canvas = FindByTag("UICanvas"), shadow = shadowAnim->object;
  const Vector2 half = canvas->Size() / 2;
  object->SetParent(canvas, false);
  // On a canvas 2000 high it starts at -1300 and turns somewhere between -600 and 300.
  object->SetLocalPosition({Chance::Range(-half.x, half.x), -half.y - 300});
  object->SetLocalScale(1);
  shadow->SetLocalPosition({0, 0, 0});

  const float upDist = Chance::Range(700.0f, 1600.0f), duration = Chance::Range(1.0f, 1.4f);
  TweenLocalMoveBy(object, {0, upDist}, duration)->SetEase(Ease::OutExpo);
  TweenScale(object, 1.3f, duration)->SetEase(Ease::OutExpo);
  TweenLocalPosition(shadow, {30, -55, 0}, duration)->SetEase(Ease::OutExpo);
  co_await Seconds(duration);

  // The same distance back, so it ends out of sight where it began.
  TweenLocalMoveBy(object, {0, -upDist}, 0.8f)->SetEase(Ease::InExpo);
  TweenScale(object, 1, 0.8f)->SetEase(Ease::InExpo);
  TweenLocalPosition(shadow, {0, 0, 0}, 0.8f)->SetEase(Ease::InExpo);
  co_await Seconds(0.8f);
  co_await Seconds(2);
  Pool::GiveBack(object);
}
