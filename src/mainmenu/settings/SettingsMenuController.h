/*
 * Declares the settings menu, whose Display joins the controls to the handlers below. The energy
 * and haptics handlers each end in their own Update method, while both slider handlers lead to
 * ChangeVolume.
 */
#pragma once
#include "app/FMODAudioManager.h"
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class Button;
class Slider;
class Text;

// The player's settings, which act at once, and the ways to the languages and the lessons.
class SettingsMenuController : public Menu {
 public:
  FIELDS(SettingsMenuController, Menu)
  FIELD(Ref<Slider>, soundSlider, musicSlider);
  FIELD(Template, LanguageMenuPrefab){"LanguageMenu"};
  FIELD(Ref<Text>, googlePlayButtonText, energySaveButtonText, hapticsButtonText);
  FIELD(Ref<Button>, energySaveButton, hapticsButton, googlePlayButton, languageButton, tutorialButton);

  void Display() override;
  void Close() override;
  void OnSoundSliderScrolled(float amount);
  void OnMusicSliderScrolled(float amount);
  void ToggleEnergySave();
  void ToggleHaptics();
  void ToogleGoolePlayLogin();
  void Language();
  void Tutorial();
  // Brings the sign-in button up to date, both when the menu opens and when
  // GameServiceManager::OnLogin tells of a change.
  void OnLogin();
  void UpdateEnergSaveButtonText();
  void UpdateHapticsButtonText();

 private:
  void ChangeVolume(FMODAudioManager::FMODVolumeType type, float amount);
};
