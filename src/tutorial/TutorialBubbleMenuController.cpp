/*
 * Writes a text letter by letter into a bubble sized to fit it, and turns taps into either "write
 * it all now" or "go on". Showing and changing a text share the same path: it is measured, the
 * bubble takes that size, and the writing starts anew. Two routines work side by side, one that
 * reveals letters and one that swaps texts; the sign to go on waits for both. Bubbles are pooled,
 * so showing one sets up afresh what an earlier use may have left, and removing one stops both
 * routines first.
 */
#include "tutorial/TutorialBubbleMenuController.h"

#include <algorithm>
#include <cmath>

#include "app/FMODAudioManager.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "tutorial/TutorialEvents.h"

DESCRIBE(TutorialBubbleMenuController)

namespace {

constexpr Vector2 margin{80, 30};  // of the bubble around its text, both sides together
constexpr float lettersPerSecond = 80;

void StopWritingSound() {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->StopSoundEvent(SoundName::TutorialTextLoop);
}

}  // namespace

void TutorialBubbleMenuController::OnCreated() {
  closeAreaButton->Get<Button>()->onClick.Join(this, [this] { Tap(); });
}
// The loop is played by the audio manager, not by the bubble, so it has to be stopped here too
// when the bubble goes without `CoRemove`.
void TutorialBubbleMenuController::OnDestroyed() { StopWritingSound(); }

void TutorialBubbleMenuController::DisplayText(BubblePosition bubblePosition, std::string text,
                                               bool disableCloseButton) {
  const Ref<SceneObject> canvas = FindByTag("UICanvas");
  const float quarter = std::floor(canvas->Size().y / 4);
  object->SetParent(canvas, false);
  // The three positions become 1, 0 and -1 quarters of the canvas height: on a canvas 1000 high
  // that is 250, 0 and -250.
  object->SetLocalPosition({0, quarter * float(1 - int(bubblePosition)), 0});
  OverwriteSortingOrder(0, false);
  closeAreaButton->SetActive(!disableCloseButton);
  object->SetLocalScale(0);
  asselTransform->SetLocalScale(0);

  const Vector2 size = SetText(std::move(text));
  bg->object->SetSize(size);
  bgShadow->object->SetSize(size);
  BeginToWrite();
  PlaySound(SoundName::TutorialPopupOpen);
  // The woodlouse starts to grow only when the bubble has its full size, and speaks when it has
  // grown too.
  TweenScale(object, 1, 0.3f)->SetEase(Ease::OutBack)->OnDone([louse = asselTransform] {
    TweenScale(louse, 1, 0.3f)->SetEase(Ease::OutBack)->OnDone([] {
      PlaySound(SoundName::TutorialLouseVoice);
    });
  });
}

// Only ever moves the bubble up. With the edge at 100 and a bubble 200 high, its y becomes at
// least 100 + 40 + 100 = 240; one that already lies higher stays.
void TutorialBubbleMenuController::StayAbove(const Ref<SceneObject>& what) {
  constexpr float gap = 40;
  const float edge = object->Parent()->WorldToLocal(what->Corners()[1]).y;
  object->SetLocalY(std::max(object->LocalPosition().y, edge + gap + bg->object->Size().y / 2));
}

Vector2 TutorialBubbleMenuController::SetText(std::string text) {
  textMesh->SetText(std::move(text));
  const Vector2 wanted = textMesh->PreferredSize(maxWidth);
  // A text that wants 300.4 by 50 gets 301 by 50, and the bubble with its margin 381 by 80.
  // Rounding up keeps the last letter of a line from being wrapped.
  const Vector2 size{std::min(std::ceil(wanted.x), maxWidth), std::min(std::ceil(wanted.y), maxHeight)};
  textMesh->object->SetSize(size);
  return size + margin;
}

// ---------------------------------------------------------------- the text appears letter by letter

void TutorialBubbleMenuController::BeginToWrite() {
  goOnSign->SetActive(false);
  StopWritingSound();
  if (FMODAudioManager::Instance)
    FMODAudioManager::Instance->PlaySoundEvent(SoundName::TutorialTextLoop, false, object);
  // A reveal still under way would go on counting letters in the new text.
  Stop(revealing);
  revealing = Start(this, CoReveal());
}

Co TutorialBubbleMenuController::CoReveal() {
  co_await CoRevealText(textMesh, lettersPerSecond);
  co_await CoEndWriting();
}

Co TutorialBubbleMenuController::CoEndWriting() {
  // -1 shows all glyphs. `Tap` relies on this: 0 or more means that the text is still being
  // written.
  textMesh->SetVisibleGlyphs(-1);
  OnTextShowed();
  while (IsRunning(changing)) co_await NextFrame();  // till then no tap counts
  // Asked only after the wait, so a button switched off meanwhile keeps the sign away as well.
  if (!closeAreaButton->IsActive()) co_return;
  goOnSign->SetActive(true);
  goOnSign->SetLocalScale(0);
  TweenScale(goOnSign, 1, 0.3f)->SetEase(Ease::OutBack);
}

void TutorialBubbleMenuController::OnTextShowed() {
  Log("Text completed.");
  StopWritingSound();
}

void TutorialBubbleMenuController::ChangeText(std::string newText, std::function<void(bool)> callback) {
  // A change that is cut short here before its callback never calls it.
  Stop(changing);
  changing = Start(this, CoUpdateText(std::move(newText), std::move(callback)));
}

Co TutorialBubbleMenuController::CoUpdateText(std::string newText, std::function<void(bool)> callback) {
  TweenFade(textMesh, 0, 0.2f)->SetEase(Ease::InSine);
  co_await Seconds(0.2f);
  // Swapped while the text is faded out, so neither the new words nor their new line breaks are
  // seen to jump.
  const Vector2 size = SetText(std::move(newText));
  BeginToWrite();
  TweenSize(bg->object, size, 0.3f)->SetEase(Ease::OutBack);
  TweenSize(bgShadow->object, size, 0.3f)->SetEase(Ease::OutBack);
  co_await Seconds(0.3f);
  TweenFade(textMesh, 1, 0.2f)->SetEase(Ease::OutSine);
  co_await Seconds(1);
  callback(true);
  co_await NextFrame();
}

// ---------------------------------------------------------------- taps, and the end

// No text goes unread: the first tap writes it out, and while another one takes its place none counts.
void TutorialBubbleMenuController::Tap() {
  const bool isWriting = textMesh->VisibleGlyphs() >= 0;
  if (!isWriting) {
    // An alpha below 1 means that a fade is under way, so the tap is dropped.
    if (textMesh->Alpha() == 1) Remove();
    return;
  }
  // A fade still running would overwrite the alpha set next.
  StopTweens(textMesh);
  textMesh->SetAlpha(1);
  Stop(revealing);
  // Kept in the same field as the reveal that it replaces, so `CoRemove` can stop this one too.
  revealing = Start(this, CoEndWriting());
}

void TutorialBubbleMenuController::Remove() {
  StopWritingSound();
  TutorialEvents::OnTutorialBubbleConfirmed.Raise();
}

void TutorialBubbleMenuController::DisableButton() {
  closeAreaButton->SetActive(false);
  goOnSign->SetActive(false);
}

void TutorialBubbleMenuController::OverwriteSortingOrder(int layer, bool active) {
  const Ref<Canvas> canvas = Get<Canvas>();
  canvas->SetSortingOrder(layer);
  canvas->hasOwnOrder = active;
}

// The button goes first, so no tap can confirm the bubble again while it shrinks. Both routines
// end before the object returns to the pool, or they would go on changing a bubble that may
// already be in use again.
Co TutorialBubbleMenuController::CoRemove() {
  PlaySound(SoundName::CardMoves);
  DisableButton();
  Stop(changing);
  Stop(revealing);
  StopWritingSound();
  TweenScale(object, 0, 0.3f)->SetEase(Ease::InBack);
  co_await Seconds(0.3f);
  Pool::GiveBack(object);
}
