/*
 * Plays the unrolling once: for a second the roll slides to its end while the mask's top inset
 * runs down to 0 in step, then dust, a shake and `isCompleted` follow. Where nothing is drawn, or
 * there is no roll, only the end state is set.
 */
#include "table/tavern/RollUIAnimationController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(RollUIAnimationController)

Co RollUIAnimationController::CoDisplayRollAnimation() {
  if (isCompleted) co_return;
  if (!rollTransform || !App::IsDrawing()) {
    isCompleted = true;
    if (mask) mask->SetEnabled(false);
    co_return;
  }
  const Ref<RollUIAnimationController> self = this;
  PlaySound(SoundName::LeatherInventoryOpen);
  rollTransform->SetActive(true);
  TweenLocalPosition(rollTransform, {0, float(rollEndPostion)}, 1)
      ->SetEase(Ease::InOutSine)
      ->OnStep([self](float part) { self->ThinOut(part); })
      ->OnDone([self] { self->Finish(); });
  const Ref<RectMask> cut = mask;
  TweenNumber(
      cut, [cut] { return cut->top; },
      [cut](float top) { cut->SetInsets(cut->left, cut->bottom, cut->right, top); }, 0, 1)
      ->SetEase(Ease::InOutSine)
      ->OnDone([cut] { cut->SetEnabled(false); });
  // As long as both tweens, so whoever waits for this goes on when the roll is open.
  co_await Seconds(1);
}

void RollUIAnimationController::ThinOut(float part) {
  // One picture at a time: the medium one takes over at 0.5, the small one at 0.85.
  RollImageBig->SetActive(part < 0.5f);
  RollImageMedium->SetActive(part >= 0.5f && part < 0.85f);
  RollImageSmall->SetActive(part >= 0.85f);
}

void RollUIAnimationController::Finish() {
  Game().CreateUIParticle("UIDustParticleRoll", rollTransform->Position());
  rollTransform->SetActive(false);
  Game().ShakeScreen(5, 0.3f);
  isCompleted = true;
}
