/*
 * Asks the player to confirm or call off a deadly move. Display resets the flags, fits the menu to
 * the situation and starts CoDisplay, which fades in an image behind the menu and then brings the
 * menu on. Both buttons end in Answer, which stores the choice at once but raises isDone only from
 * the callback given to the closing animation.
 */
#include "table/warning/PlayerDeathWarningMenuController.h"

#include "app/AndroidBackButtonController.h"
#include "app/ButtonPress.h"
#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/Teaching.h"
#include "table/board/LessonRules.h"
#include "table/run/RunAccess.h"

DESCRIBE(PlayerDeathWarningMenuController)

void PlayerDeathWarningMenuController::OnStarted() {
  confirmButton->onClick.Join(this, [this] { Close(); });
  cancleButton->onClick.Join(this, [this] { Cancle(); });
}

void PlayerDeathWarningMenuController::Display(bool spellCheckHasUncertainOutcome) {
  UIUtility::HangUp(object, "DeathWarningMenu");
  hasConfirmed = isDone = false;
  UIUtility::PositionOutsideAboveScreen(object);
  if (Lesson().IsHeroSafe()) {  // a lesson isn't lost by dying
    confirmButton->object->SetActive(false);
    // With the confirm button gone, the remaining one moves to the middle.
    cancleButton->object->SetLocalX(0);
    cancleButton->object->Get<ButtonPress>()->Setup();
  }
  // In every other case the text stays as it is.
  if (!IsTutorial() && spellCheckHasUncertainOutcome)
    descText->SetText(Localization::Get("deathwarningmenu.descuncertain"));
  AndroidBackButtonController::Add(object, cancleButton);
  Start(this, CoDisplay());
}

Co PlayerDeathWarningMenuController::CoDisplay() {
  PlaySound(SoundName::GameoverWarning);
  deathWarningImage = Create<Image>(deathWarningImagePrefab, object->Parent());
  const Ref<SceneObject> image = deathWarningImage->object;
  image->SetSiblingIndex(object->SiblingIndex());  // just behind the menu
  const Vector2 size = deathWarningImage->GetSprite().Size();
  image->Get<AspectFitter>()->ratio = size.x / size.y;
  deathWarningImage->SetAlpha(0);
  TweenFade(deathWarningImage, 1, 0.5f)->SetEase(Ease::InOutSine);
  // The fade takes 0.5 s, so the image stands complete for 0.3 s before the menu comes.
  co_await Seconds(0.8f);
  co_await UIUtility::CoToggleUIDisplay(object, true, true);
}

void PlayerDeathWarningMenuController::Close() { Answer(true); }
void PlayerDeathWarningMenuController::Cancle() { Answer(false); }

void PlayerDeathWarningMenuController::Answer(bool confirmed) {
  hasConfirmed = confirmed;
  // Both buttons are locked first, so a second tap can't change the answer or start the closing
  // twice.
  for (const Ref<Button>& button : {confirmButton, cancleButton}) button->SetInteractable(false);
  TweenFade(deathWarningImage, 0, 0.2f)->SetEase(Ease::OutSine);
  // isDone waits for this callback, so a caller polling it doesn't go on at the moment of the tap.
  const auto finish = [this](bool) {
    isDone = true;
    Destroy(deathWarningImage->object);
  };
  Start(this, UIUtility::CoToggleUIDisplay(finish, object, false, true));
}
