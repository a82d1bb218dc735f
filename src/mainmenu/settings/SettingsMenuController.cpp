/*
 * Connects the settings menu's buttons and sliders to the stored preferences and to the services
 * they control. Display joins the handlers, brings each control to its present state and opens the
 * menu. A switch is handled in three steps: flip the stored value, have PlayerSettings apply it,
 * and redraw the caption from what is stored. The sign-in button differs, as its look follows the
 * game service and not a preference.
 */
#include "mainmenu/settings/SettingsMenuController.h"

#include "app/LoadManager.h"
#include "app/PlayerSettings.h"
#include "mainmenu/MainController.h"
#include "mainmenu/settings/LanguageMenuController.h"
#include "platform/base/Preferences.h"
#include "platform/device/Services.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"
#include "services/GameServiceManager.h"

DESCRIBE(SettingsMenuController)

namespace {

using VolumeType = FMODAudioManager::FMODVolumeType;

// Saves at once, so a change holds even if the menu is never closed properly.
void Flip(const char* key) {
  Preferences::Game().SetBool(key, !Preferences::Game().GetBool(key));
  Preferences::Game().Save();
}

void SetColor(const Ref<Text>& caption, const char* color) {
  // The button's picture is found through its caption: the caption's direct parent must carry the
  // Image, or this breaks when the layout changes.
  caption->object->Parent()->Get<Image>()->SetSprite(Sprite::Load(std::string("UI/button") + color));
}

// A switch says how it is, and is green while it is on.
void ShowSwitch(const Ref<Text>& text, const char* key, const char* termOn, const char* termOff) {
  const bool isOn = Preferences::Game().GetBool(key);
  text->SetText(Localization::Get(isOn ? termOn : termOff));
  SetColor(text, isOn ? "Green" : "Wood");
}

}  // namespace

void SettingsMenuController::Display() {
  const std::pair<Ref<Button>, void (SettingsMenuController::*)()> buttons[] = {
      {energySaveButton, &SettingsMenuController::ToggleEnergySave},
      {hapticsButton, &SettingsMenuController::ToggleHaptics},
      {googlePlayButton, &SettingsMenuController::ToogleGoolePlayLogin},
      {languageButton, &SettingsMenuController::Language},
      {tutorialButton, &SettingsMenuController::Tutorial}};
  // The handler copies press, because the table is gone once Display returns.
  for (const auto& [button, press] : buttons) button->onClick.Join(this, [this, press] { (this->*press)(); });
  // Both values are set before the handlers are joined below; otherwise opening the menu could
  // play the slider's sound and write the volumes back.
  soundSlider->SetValue(PlayerSettings::Volume(VolumeType::Sound));
  musicSlider->SetValue(PlayerSettings::Volume(VolumeType::Music));
  soundSlider->onChanged.Join(this, [this](float amount) { OnSoundSliderScrolled(amount); });
  musicSlider->onChanged.Join(this, [this](float amount) { OnMusicSliderScrolled(amount); });
  GameServiceManager::OnLogin.Join(this, [this] { OnLogin(); });
  // Called by hand for the first look, since the event only tells of later changes.
  OnLogin();
  UpdateEnergSaveButtonText();
  UpdateHapticsButtonText();
  Open("SettingsMenu");
}

void SettingsMenuController::Close() {
  // When closing can't begin, as when it is already under way, the rest is skipped, so the menu
  // doesn't slide out twice.
  if (!BeginToClose()) return;
  // The main menu's controller exists only while its scene is loaded, hence the check.
  if (MainController::Instance) MainController::Instance->ToggleSettingsButton(false);
  SlideOut();
}

// ---------------------------------------------------------------- volumes

void SettingsMenuController::OnSoundSliderScrolled(float amount) { ChangeVolume(VolumeType::Sound, amount); }
void SettingsMenuController::OnMusicSliderScrolled(float amount) { ChangeVolume(VolumeType::Music, amount); }

void SettingsMenuController::ChangeVolume(VolumeType type, float amount) {
  FMODAudioManager::Instance->PlaySoundEvent(FMODAudioManager::FMODSoundEvent::SliderMove, false);
  PlayerSettings::SetVolume(type, amount);
}

// ---------------------------------------------------------------- switches

void SettingsMenuController::ToggleEnergySave() {
  Flip("energySave");
  PlayerSettings::ApplyFrameRate();
  // Has to come after Flip, because the caption and colour are read from the stored value.
  UpdateEnergSaveButtonText();
}

void SettingsMenuController::UpdateEnergSaveButtonText() {
  ShowSwitch(energySaveButtonText, "energySave", "button.energysaveon", "button.energysaveoff");
}

void SettingsMenuController::ToggleHaptics() {
  Flip("hapticsEnabled");
  PlayerSettings::ApplyHaptics();
  UpdateHapticsButtonText();
}

void SettingsMenuController::UpdateHapticsButtonText() {
  ShowSwitch(hapticsButtonText, "hapticsEnabled", "button.hapticson", "button.hapticsoff");
}

// Doesn't touch the caption: that changes when GameServiceManager::OnLogin runs OnLogin below.
void SettingsMenuController::ToogleGoolePlayLogin() { GameServiceManager::Instance->ToggleLogin(false); }

void SettingsMenuController::OnLogin() {
  const bool isSignedIn = Services::games->IsSignedIn();
  googlePlayButtonText->SetText(
      Localization::Get(isSignedIn ? "button.googleplay.logout" : "button.googleplay.login"));
  // Where the service isn't available the button stays visible, but grey and without effect.
  googlePlayButton->SetInteractable(Services::games->IsAvailable());
  SetColor(googlePlayButtonText, Services::games->IsAvailable() ? "Wood" : "Grey");
}

// ---------------------------------------------------------------- ways on

void SettingsMenuController::Language() { Create<LanguageMenuController>(LanguageMenuPrefab)->Display(); }
void SettingsMenuController::Tutorial() { LoadManager::Instance->LoadScene("MapScene", 350); }
