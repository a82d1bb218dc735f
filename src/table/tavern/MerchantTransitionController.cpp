/*
 * Draws a curtain of four pieces and an overlay shut and open again. Display has to come first: it
 * stores the closed places and then opens the curtain through SetOpen. CoMoveIn brings the pieces
 * to those places, CoMoveOut sends them aside, and each first halts what the other left running.
 * CoDisplay plays both in turn.
 */
#include "table/tavern/MerchantTransitionController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(MerchantTransitionController)

namespace {

Held<Tween> TweenWidth(const Ref<Image>& piece, float width, float seconds) {
  return TweenSize(piece->object, {width, piece->object->Size().y}, seconds);
}
void SetWidth(const Ref<Image>& piece, float width) {
  piece->object->SetSize({width, piece->object->Size().y});
}

// To the side, by twice its width, and a little up.
Vector2 AsideOf(const Ref<Image>& piece, float direction, float up) {
  // The piece's present x plays no part: 600 wide and to the left gives -1200 wherever it hangs.
  return {direction * 2 * piece->object->Size().x, piece->object->AnchoredPosition().y + up};
}

}  // namespace

void MerchantTransitionController::Display() {
  // The pieces must hang closed when this is read; after SetOpen the closed places could no longer
  // be found.
  positionUpperLeft = upperLeft->object->AnchoredPosition();
  positionUpperRight = upperRight->object->AnchoredPosition();
  positionLowerLeft = lowerLeft->object->AnchoredPosition();
  positionLowerRight = lowerRight->object->AnchoredPosition();
  SetOpen();
}

void MerchantTransitionController::SetOpen() {
  for (const auto& [piece, direction] : {std::pair(upperLeft, -1.0f), std::pair(lowerLeft, -1.0f),
                                         std::pair(upperRight, 1.0f), std::pair(lowerRight, 1.0f)}) {
    // Comes before the width is set to 0, because AsideOf reckons with it: the other way round
    // every piece would end at x 0.
    piece->object->SetAnchoredPosition(AsideOf(piece, direction, 0));
    SetWidth(piece, 0);
  }
  overlay->SetAlpha(0);
}

// The curtain opens for longer than anybody waits for it, and may have to close meanwhile.
void MerchantTransitionController::Halt() {
  // The pieces' tweens belong to their objects, the overlay's fade to the image itself, so each is
  // stopped by what it was started on.
  for (const Ref<Image>& piece : {upperLeft, upperRight, lowerLeft, lowerRight}) StopTweens(piece->object);
  StopTweens(overlay);
}

Co MerchantTransitionController::CoMoveIn() {
  Halt();
  PlaySound(SoundName::MerchantCurtainClose);
  // Half the canvas and 50 more for each side: a canvas 1920 wide gives 1010.
  screenX = FindByTag("UICanvas")->Size().x / 2 + 50;
  TweenAnchoredPosition(upperLeft->object, positionUpperLeft, 1)->SetEase(Ease::OutSine);
  TweenAnchoredPosition(upperRight->object, positionUpperRight, 1)->SetEase(Ease::OutSine);
  TweenAnchoredPosition(lowerLeft->object, positionLowerLeft, 1.2f)->SetEase(Ease::OutSine);
  TweenAnchoredPosition(lowerRight->object, positionLowerRight, 1.2f)->SetEase(Ease::OutSine);
  for (const Ref<Image>& upper : {upperLeft, upperRight}) TweenWidth(upper, screenX, 0.5f)->SetDelay(0.5f);
  for (const Ref<Image>& lower : {lowerLeft, lowerRight})
    TweenWidth(lower, screenX, 0.5f)->SetDelay(0.6f)->SetEase(Ease::OutSine);
  TweenFade(overlay, 1, 0.7f)->SetDelay(0.5f)->SetEase(Ease::OutSine);
  // The upper pieces have arrived by now; the lower ones and the overlay need another 0.2 seconds.
  co_await Seconds(1);
}

Co MerchantTransitionController::CoMoveOut() {
  Halt();
  PlaySound(SoundName::MerchantCurtainOpen);
  for (const auto& [lower, upper, direction] :
       {std::tuple(lowerLeft, upperLeft, -1.0f), std::tuple(lowerRight, upperRight, 1.0f)}) {
    // The aim is fixed here, from the width before the tweens below narrow it: 1010 gives 2020 to
    // the side. The lift doesn't add up over several rounds, as CoMoveIn goes back to the stored
    // places.
    TweenAnchoredPosition(lower->object, AsideOf(lower, direction, 50), 0.8f)
        ->SetDelay(0.2f)
        ->SetEase(Ease::InSine);
    TweenAnchoredPosition(upper->object, AsideOf(upper, direction, 250), 0.9f)
        ->SetDelay(0.6f)
        ->SetEase(Ease::InSine);
    TweenWidth(lower, 50, 2);
    TweenWidth(upper, 50, 2);
  }
  TweenFade(overlay, 0, 0.5f)->SetEase(Ease::InSine);
  // The upper pieces still travel until 1.5 seconds and the widths shrink until 2, so a CoMoveIn
  // right after this depends on Halt.
  co_await Seconds(0.9f);
}

Co MerchantTransitionController::CoDisplay() {
  co_await Seconds(1);
  co_await CoMoveIn();
  co_await Seconds(1);
  co_await CoMoveOut();
}
