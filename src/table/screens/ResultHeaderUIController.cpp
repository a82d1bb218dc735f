/*
 * Plays the head of the result menu as one timed sequence. OnCreated records how each leaf lies
 * when open, Hide shrinks the parts and sets the starting heights, and CoDisplay raises the coin
 * and opens banner and leaves. The tweens run by themselves while the coroutine waits, so its
 * pauses must leave Rise and Land enough time. After a loss it goes on to Crumble and changes the
 * coins.
 */
#include "table/screens/ResultHeaderUIController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Particles.h"
#include "platform/text/Text.h"
#include "table/cards/CoinUiFakeGravity.h"
#include "table/cards/Dissolve.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ModeNames.h"

DESCRIBE(ResultHeaderUIController)

namespace {

std::string CoinPicture() {
  // Ascension level 9 still has the plain coin; from level 10 on the name becomes
  // "resultCoin_ascensionChamp".
  const bool isChampion = CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 10;
  return "resultCoin_" + ModePictureName(CurrentMode()) + (isChampion ? "Champ" : "");
}

void MoveBy(const Ref<SceneObject>& object, float height) {
  object->SetLocalY(object->LocalPosition().y + height);
}

}  // namespace

void ResultHeaderUIController::OnCreated() {
  for (const Ref<Image>& leaf :
       {leafLeftTop, leafRightTop, leafLeftBottom, leafRightBottom, leafLeftTopSmall, leafRightTopSmall}) {
    // Scale and angles must be recorded before the next line turns the leaf straight and before
    // Hide shrinks it, as Open returns to these values.
    leaves.Add({leaf, leaf->object->LocalScale(), leaf->object->LocalAngles()});
    leaf->object->SetLocalAngles({0, 0, 0});
  }
  uiAnchor->SetActive(false);
}

// ---------------------------------------------------------------- the course of it

Co ResultHeaderUIController::CoDisplay(bool isWin) {
  Hide(isWin);
  co_await Seconds(1);
  PlaySound(SoundName::ResultCoinAppears);
  Rise(coin, 70);
  for (const Ref<Particles>& particles : particleSystems) particles->Play();
  // Rise needs 0.6 seconds, so the coin is at rest when Land reads its height.
  co_await Seconds(0.8f);
  Land(coin);
  co_await Seconds(0.3f);
  TweenScale(Banner->object, 1.1f, 0.6f)->SetEase(Ease::OutBack);
  co_await Seconds(0.1f);
  Open({leafLeftTop, leafRightTop, leafLeftTopSmall, leafRightTopSmall});
  co_await Seconds(0.1f);
  if (isWin) DisplayShine();
  Open({leafLeftBottom, leafRightBottom});
  co_await Seconds(0.3f);
  if (isWin) co_return;

  Crumble();
  co_await Seconds(0.3f);
  Game().CreateUIParticle("UICardDissolvePart", coin->Position());
  PlaySound(SoundName::ResultCoinKickedOut);
  // Land was called 1.1 seconds ago and takes 0.7 in all, so none of its tweens still pulls at the
  // coin when it is launched.
  coin->Get<CoinUiFakeGravity>()->Launch();
  Rise(deathCoin, 130);
  co_await Seconds(0.8f);
  Land(deathCoin);
}

void ResultHeaderUIController::Hide(bool isWin) {
  uiAnchor->SetActive(true);
  for (const Rest& rest : leaves) rest.leaf->object->SetLocalScale(0);
  for (const Ref<SceneObject>& part : {Banner->object, coin, deathCoin, shine->object})
    part->SetLocalScale(0);
  // A coin placed at y 0 starts at -50, rises by 70 to 20, lands at -10 and settles at 0, where it
  // was placed.
  MoveBy(coin, -50);
  // Taken after the coin was lowered, so the death coin starts another 50 deeper. That is why it
  // rises by 130 and not by 70.
  deathCoin->SetLocalPosition(coin->LocalPosition());
  MoveBy(deathCoin, -50);
  for (const Ref<Image>& image : deathImages) image->SetAlpha(0);
  coinIcon->SetSprite(atlas.Find(CoinPicture()));
  coinIcon->SetNativeSize();
  sparkParticle->SetActive(isWin);
}

void ResultHeaderUIController::Open(std::initializer_list<Ref<Image>> opening) {
  for (const Rest& rest : leaves) {
    // Leaves that were not asked for stay shrunk until a later call names them.
    if (std::find(opening.begin(), opening.end(), rest.leaf) == opening.end()) continue;
    TweenScale(rest.leaf->object, rest.scale, 0.6f)->SetEase(Ease::OutBack);
    TweenLocalAngles(rest.leaf->object, rest.angles, 0.6f)->SetEase(Ease::OutBack);
  }
}

void ResultHeaderUIController::DisplayShine() {
  TweenScale(shine->object, 1.5f, 1)->SetEase(Ease::OutSine);
  TweenLocalAngles(shine->object, {0, 0, 45}, 1)->SetEase(Ease::OutSine);
}

void ResultHeaderUIController::Rise(Ref<SceneObject> coin, float height) {
  TweenLocalY(coin, coin->LocalPosition().y + height, 0.6f)->SetEase(Ease::OutBack);
  TweenScale(coin, 1.1f, 0.3f)->SetEase(Ease::OutSine);
}

void ResultHeaderUIController::Land(Ref<SceneObject> coin) {
  TweenScale(coin, 1, 0.3f)->SetEase(Ease::InSine);
  // The later steps wait for OnDone because the last one adds 10 to the height reached by then;
  // started earlier, it would measure from the middle of the fall.
  TweenLocalY(coin, coin->LocalPosition().y - 30, 0.3f)->SetEase(Ease::InQuad)->OnDone([coin] {
    TweenShakeScale(coin, 0.2f, {0.2f, 10, 90, true})->SetEase(Ease::OutSine);
    TweenScale(coin, 0.98f, 0.2f)->SetEase(Ease::OutSine)->OnDone([coin] {
      TweenScale(coin, 1, 0.2f);
      TweenLocalY(coin, coin->LocalPosition().y + 10, 0.2f);
    });
  });
}

void ResultHeaderUIController::Crumble() {
  constexpr float seconds = 1.5f;
  TweenColor(headerText, Color(), seconds)->SetEase(Ease::InOutSine);
  for (const Ref<Image>& image : deathImages) TweenFade(image, 1, seconds)->SetEase(Ease::InOutSine);
  List<Ref<Image>> crumbling = leaves.Select([](const Rest& rest) { return rest.leaf; });
  crumbling.Add(Banner);
  const Dissolve dissolve(1, 0, Ease::InOutSine);
  for (const Ref<Image>& image : crumbling) {
    // Each image gets a copy of its own; otherwise all of them would share the one material in
    // normalDissolveMat.
    image->SetMaterial(normalDissolveMat->Copy());
    dissolve.Run(image, seconds);
  }
}
