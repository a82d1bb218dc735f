/*
 * Lets the player scroll through the languages and confirm one. The slider's position is the
 * number of a Languages value, and Select keeps that value and shows its name. Nothing is stored
 * until Confirm, so closing the menu leaves the preference as it was.
 */
#include "app/settings/LanguageMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Preferences.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"

DESCRIBE(LanguageMenuController, languageSlider, languageText, confirmButton, closeButton)

void LanguageMenuController::Display() {
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  closeButton->onClick.Join(this, [this] { Close(); });
  Languages current = Languages::English;
  ParseEnum(Preferences::Game().GetString("language", Localization::Language()), current);
  languageSlider->SetValue(float(current));
  // Joined after SetValue, so placing the slider at the current language plays no sound.
  languageSlider->onChanged.Join(this, [this](float index) { OnLanguageSliderScrolled(index); });
  Select(current);
  Open("LanguageMenu", closeButton);
}

void LanguageMenuController::OnLanguageSliderScrolled(float index) {
  PlaySound(FMODAudioManager::FMODSoundEvent::SliderMove);
  // The cast drops any fraction, so 2.0 gives Spanish.
  Select(Languages(int(index)));
}

void LanguageMenuController::Select(Languages language) {
  selectedLanguage = language;
  languageText->SetText(Localization::Get("button." + NameOf(language)));
}

void LanguageMenuController::Confirm() {
  if (!BeginToClose()) return;  // it goes with the scene
  Preferences::Game().SetString("language", NameOf(selectedLanguage));
  Preferences::Game().Save();
  // The language must change before the scene loads, as the new scene takes its texts from it.
  Localization::SetLanguage(Preferences::Game().GetString("language"));
  LoadManager::Instance->LoadScene("MainScene", 350);
}
