/*
 * Does the phone's part on a machine without one: vibration and the request for a review do
 * nothing, the haptics switch is only remembered in memory, and addresses go to SDL after a check.
 */
#include "platform/device/Device.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>

#include "platform/base/Log.h"
#include "platform/device/Window.h"

static bool areHapticsEnabled = true;

void Device::Vibrate(Haptic) {}
void Device::SetHapticsEnabled(bool enabled) { areHapticsEnabled = enabled; }
bool Device::AreHapticsEnabled() { return areHapticsEnabled; }

bool Device::HasPlayer() {
  const char* const driver = SDL_GetCurrentVideoDriver();
  // SDL names no driver until its video part has started, so before that there is no player
  // either.
  return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy" &&
         Window::HasDisplay();
}

bool Device::OpenAddress(const std::string& address) {
  constexpr std::string_view schemes[] = {"https://", "market://", "itms-apps://", "itms-appss://"};
  // The scheme must match in lower case, and one space or control character anywhere refuses the
  // whole address.
  const bool isSafe = std::any_of(std::begin(schemes), std::end(schemes),
                                  [&](std::string_view scheme) { return address.starts_with(scheme); }) &&
                      std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c != 127; });
  if (!isSafe) {
    LogError("'" + address + "' is no address to open");
    return false;
  }
  return HasPlayer() && SDL_OpenURL(address.c_str()) == 0;
}

void Device::RequestReview() {}

std::string Device::AppVersion() { return APP_VERSION; }
