/*
 * Keeps the player's choices in `Preferences` and hands them to screen, device, localization and
 * sound. `Apply` writes the first defaults and applies frame rate, language and haptics; volume
 * goes through `SetVolume` instead.
 */
#include "app/PlayerSettings.h"

#include <cmath>

#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/drawing/Screen.h"
#include "platform/text/Localization.h"

static const char* VolumeKey(FMODAudioManager::FMODVolumeType type) {
  // Every type but `Music` shares the one sound volume.
  return type == FMODAudioManager::FMODVolumeType::Music ? "musicVolume" : "soundVolume";
}

void PlayerSettings::Apply() {
  Preferences& preferences = Preferences::Game();
  ApplyFrameRate();
  ApplyLanguage();
  if (!preferences.GetBool("setup")) {
    preferences.SetBool("autoLoginIsDisabled", false);
    preferences.SetBool("hapticsEnabled", true);
    preferences.SetBool("setup", true);
    preferences.Save();
  }
  if (!preferences.GetBool("setupAutoLogin")) {  // younger than the other, so it has a mark of its own
    preferences.SetBool("autoLoginIsDisabled", false);
    preferences.SetBool("setupAutoLogin", true);
    preferences.Save();
  }
  // Has to follow the setup above, which turns haptics on at the first start.
  ApplyHaptics();
}

void PlayerSettings::ApplyFrameRate() {
  Screen::SetFrameRate(Preferences::Game().GetBool("energySave") ? 30 : 60);
}

void PlayerSettings::ApplyHaptics() {
  Device::SetHapticsEnabled(Preferences::Game().GetBool("hapticsEnabled"));
}

void PlayerSettings::ApplyLanguage() {
  Preferences& preferences = Preferences::Game();
  const std::string stored = preferences.GetString("language");
  const std::string wanted = stored.empty() ? Localization::DeviceLanguage() : stored;
  // With nothing stored and a device language that isn't offered, this becomes "English"; a stored
  // language that isn't offered is replaced likewise.
  preferences.SetString("language", Localization::Languages().Contains(wanted) ? wanted : "English");
  if (stored.empty()) preferences.Save();
  Localization::SetLanguage(preferences.GetString("language"));
}

float PlayerSettings::Volume(FMODAudioManager::FMODVolumeType type) {
  return Preferences::Game().GetFloat(VolumeKey(type));
}

void PlayerSettings::SetVolume(FMODAudioManager::FMODVolumeType type, float volume) {
  // Kept in whole hundredths: 0.427 becomes 42.7, then 43, and is stored as 0.43.
  Preferences::Game().SetFloat(VolumeKey(type), std::rint(volume * 100) / 100);
  Preferences::Game().Save();
  // Reads the rounded value back, so what is heard matches what is stored; without an audio
  // manager only the preference changes.
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->SetVolume(Volume(type), type);
}
