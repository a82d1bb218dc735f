/*
 * Runs the life of a pooled coin or tooth. `Display` puts the pieces back in place and starts the
 * hops, which swap sprites, shrink step by step and end on a resting sprite. A tooth then starts
 * `CoRemove` itself, while a coin needs a call of `Remove`; both ways end in the pool.
 */
#include "table/cards/CoinAnimation.h"

#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(CoinAnimation)

void CoinAnimation::Show(const List<Sprite>& sprites) {
  // With no sprites to choose from, the images keep what they show.
  if (sprites.IsEmpty()) return;
  const Sprite sprite = sprites[Chance::Range(0, sprites.Count())];
  for (const Ref<Image>& image : {coinImage, shadowImage}) {
    image->SetSprite(sprite);
    image->SetNativeSize();
  }
}

void CoinAnimation::ChangeCoinSpriteDuringFlip() { Show(coinBounceSprites); }

void CoinAnimation::Display() {
  coinImage->SetAlpha(1);
  shadowImage->SetAlpha(0.5f);
  // A coin back from the pool is still shrunk, turned and faded by `CoRemove`, so all of that is
  // undone here.
  const Ref<SceneObject> coin = coinImage->object;
  coin->SetLocalPosition({0, 0, 0});
  coin->SetLocalScale(1);
  coin->SetLocalAngles({0, 0, 0});
  for (const Ref<Image>& image : {coinImage, shadowImage})
    if (image->GetSprite()) image->SetNativeSize();
  Start(this, CoinFlipRoutine());
}

Co CoinAnimation::CoinFlipRoutine() {
  const Ref<SceneObject> coin = coinImage->object, shadow = shadowImage->object;
  const Vector3 rest = coin->LocalPosition();
  float duration = Chance::Range(0.1f, 0.3f);
  // Drawn anew on each run, like `bounceHeight`, so values set beforehand don't count.
  maxBounces = Chance::Range(3, 6);
  bounceHeight = float(Chance::Range(200, 140));
  for (int bounce = 0; bounce < maxBounces; ++bounce) {
    ChangeCoinSpriteDuringFlip();
    co_await TweenSequence()
        .Append(TweenLocalY(coin, rest.y + bounceHeight, duration)->SetEase(Ease::OutQuad))
        .Join(TweenScale(shadow, 0.5f, duration)->SetEase(Ease::OutQuad))
        .Append(TweenLocalY(coin, rest.y, duration)->SetEase(Ease::InQuad))
        .Join(TweenScale(shadow, 1, duration)->SetEase(Ease::InQuad))
        .Play(coin);
    // A first hop of 160 with 0.2 seconds each way is followed by 80 with 0.14, then 40 with
    // 0.098.
    bounceHeight /= 2;
    duration *= 0.7f;
    PlaySound(coinType == CoinType::tooth ? SoundName::ToothBounce : SoundName::CoinBounce);
  }
  Show(coinEndSprite);
  shadow->SetLocalPosition(rest - Vector3(0, 10));
  shadow->SetLocalScale(1);
  if (coinType == CoinType::tooth) {
    co_await Seconds(Chance::Range(0.4f, 1.0f));
    Start(this, CoRemove());
  }
}

void CoinAnimation::Remove() { Start(this, CoRemove()); }

Co CoinAnimation::CoRemove() {
  if (coinType == CoinType::coin) Game().CreateUIParticle("UIParticleTreasureSpark", object->Position());
  const Ref<SceneObject> coin = coinImage->object;
  TweenScale(coin, 0, 0.3f)->SetEase(Ease::OutSine);
  TweenLocalAngles(coin, {0, 0, Chance::Range(-5, 5)}, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(coinImage, 0, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(shadowImage, 0, 0.1f)->SetEase(Ease::OutSine);
  // As long as the longest tween above, so the object isn't given back half faded.
  co_await Seconds(0.3f);
  Pool::GiveBack(object);
}
