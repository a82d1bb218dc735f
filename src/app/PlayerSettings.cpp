#include "app/PlayerSettings.h"

#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/drawing/Screen.h"
#include "platform/text/Localization.h"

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
  preferences.SetString("language", Localization::Languages().Contains(wanted) ? wanted : "English");
  if (stored.empty()) preferences.Save();
  Localization::SetLanguage(preferences.GetString("language"));
}
