/*
 * Fills the row of a closed mode with its name, a sentence on what opens it, and a bar with the
 * progress so far. Both forms of Setup go the same way: Name stores the mode, the bar is drawn
 * from the counts the caller passes in, and SetupUnlockDesc comes after Name because it looks up
 * the requirement by the stored mode. ShowProgress keeps no state and takes the text and bar to
 * fill, so other screens can use it too.
 */
#include "runsetup/ModeMenuLockedItemController.h"

#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/Player.h"
#include "table/screens/ModeNames.h"
#include "widgets/Completion.h"

DESCRIBE(ModeMenuLockedItemController)

void ModeMenuLockedItemController::Setup(Held<GameMode> mode, int progress, int total) {
  Name(std::move(mode));
  UpdateProgressBar(progress, total);
  SetupUnlockDesc();
}

void ModeMenuLockedItemController::Setup(Held<GameMode> mode, int progressA, int totalA, int progressB,
                                         int totalB) {
  Name(std::move(mode));
  UpdateProgressBar(progressA, totalA, progressB, totalB);
  SetupUnlockDesc();
}

void ModeMenuLockedItemController::Name(Held<GameMode> mode) {
  gameMode = std::move(mode);
  modeNameText->SetText(NameOfMode(gameMode->mode));
}

void ModeMenuLockedItemController::SetupUnlockDesc() {
  // The result is used unchecked, so a mode shown as closed must have an entry in the unlock
  // requirements.
  const Held<ModeUnlockRequirementData> needed = Player().unlocks->modeUnlockRequirementData.Find(
      [&](const Held<ModeUnlockRequirementData>& each) { return each->mode == gameMode->mode; });
  const std::string cards = std::to_string(needed->cardsNeeded), items = std::to_string(needed->itemsNeeded);
  std::string text;
  // The case of both must be tested first, or the test for cards alone would catch it and the
  // items would go unmentioned.
  if (needed->cardsNeeded > 0 && needed->itemsNeeded > 0)
    text = Replace(Replace(Localization::Get("modemenu.lockboth"), "#cards", cards), "#items", items);
  else if (needed->cardsNeeded > 0)
    text = Replace(Localization::Get("modemenu.lockcards"), "#", cards);
  else if (needed->itemsNeeded > 0)
    text = Replace(Localization::Get("modemenu.lockitems"), "#", items);
  else if (needed->heroNeeded > 0)
    text = Localization::Get("modemenu.lockhero");
  unlockText->SetText(text);
}

// ---------------------------------------------------------------- how much there is

void ModeMenuLockedItemController::UpdateProgressBar(int progress, int total) {
  progressText->SetText(CompletionText(progress, total));
  // The casts matter: 3 of 10 gives 0.3, where whole numbers would give 0. The total must not be
  // zero.
  FillBar(progressBar, float(progress) / float(total));
}

void ModeMenuLockedItemController::UpdateProgressBar(int currentA, int requiredA, int currentB,
                                                     int requiredB) {
  ShowProgress(progressText, progressBar, currentA, requiredA, currentB, requiredB);
}

void ModeMenuLockedItemController::ShowProgress(const Ref<Text>& text, const Ref<SceneObject>& bar,
                                                int currentA, int requiredA, int currentB, int requiredB) {
  // The mean of two shares over a common denominator. With 3/10 and 1/5, whole is 2*10*5 = 100 and
  // part is 3*5 + 1*10 = 25, so the text says 25% and the bar gets 0.25. Neither requirement may
  // be zero, as the percentage divides by their product.
  const int whole = 2 * requiredA * requiredB, part = currentA * requiredB + currentB * requiredA;
  text->SetText(Format("{0}/{1}, {2}/{3} ({4}%)",
                       {std::to_string(currentA), std::to_string(requiredA), std::to_string(currentB),
                        std::to_string(requiredB), std::to_string(100 * part / whole)}));
  FillBar(bar, float(part) / float(whole));
}

void ModeMenuLockedItemController::FillBar(const Ref<SceneObject>& bar, float part) {
  // Back to the size for nothing first, so that the bar grows from there and not from an earlier
  // value.
  bar->SetSize(BarSize(bar, 0));
  TweenSize(bar, BarSize(bar, part), 0.3f)->SetEase(Ease::InOutSine)->SetDelay(0.2f);
}
