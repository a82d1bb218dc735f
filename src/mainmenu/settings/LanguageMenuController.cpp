/*
 * Lets the player choose a language with a slider whose values are indexes into
 * Localization::Languages(). Each move only changes selectedLanguage and the caption; nothing is
 * stored or applied until Confirm, which then loads the main scene again.
 */
#include "mainmenu/settings/LanguageMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Preferences.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"

DESCRIBE(LanguageMenuController)

void LanguageMenuController::Display() {
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  const int last = Localization::Languages().Count() - 1;
  for (int i = 0; i <= last; ++i) {
    const Ref<SceneObject> notch = Create("Notch", notches);
    // Spreads the notches evenly from edge to edge: with five languages last is 4, so index 1
    // stands at 0.25 and index 4 at 1.
    notch->SetAnchors({float(i) / float(last), 0.5f}, {float(i) / float(last), 0.5f});
    notch->SetAnchoredPosition({});
    notch->SetAsFirstSibling();  // behind the handle
  }
  languageSlider->max = float(last);
  // Set before the handler is joined, so that opening the menu doesn't play the slider's sound.
  languageSlider->SetValue(float(Localization::LanguageIndex()));
  languageSlider->onChanged.Join(this, [this](float index) { OnLanguageSliderScrolled(index); });
  Select(Localization::LanguageIndex());
  Open("LanguageMenu");
}

void LanguageMenuController::OnLanguageSliderScrolled(float index) {
  PlaySound(FMODAudioManager::FMODSoundEvent::SliderMove);
  Select(int(index));
}

void LanguageMenuController::Select(int index) {
  selectedLanguage = Localization::Languages()[index];
  languageText->SetText(Localization::Get("button." + selectedLanguage));
}

void LanguageMenuController::Confirm() {
  if (!BeginToClose()) return;  // it goes with the scene
  Preferences::Game().SetString("language", selectedLanguage);
  Preferences::Game().Save();
  // The language has to change before the scene loads, as the new scene takes its texts from it.
  Localization::SetLanguage(selectedLanguage);
  LoadManager::Instance->LoadScene("MainScene", 350);
}
