#include "platform/device/Device.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>
#include <vector>

#include "platform/base/Log.h"
#include "platform/device/Services.h"
#include "platform/device/Window.h"

namespace {

bool areHapticsEnabled = true;

int AskInBox(const std::string& title, const std::string& message, const List<std::string>& buttons) {
  std::vector<SDL_MessageBoxButtonData> data;
  for (const std::string& button : buttons) data.push_back({0, int(data.size()), button.c_str()});
  data.front().flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
  data.back().flags |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
  const SDL_MessageBoxData box{SDL_MESSAGEBOX_INFORMATION, nullptr,     title.c_str(), message.c_str(),
                               int(data.size()),           data.data(), nullptr};
  int pressed = -1;
  const bool isShown = SDL_ShowMessageBox(&box, &pressed) == 0;
  return isShown && pressed >= 0 ? pressed : int(data.size()) - 1;
}

}  // namespace

void Device::Vibrate(Haptic) {}
void Device::SetHapticsEnabled(bool enabled) { areHapticsEnabled = enabled; }
bool Device::AreHapticsEnabled() { return areHapticsEnabled; }

bool Device::HasPlayer() {
  const char* const driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy" &&
         Window::HasDisplay();
}

bool Device::OpenAddress(const std::string& address) {
  constexpr std::string_view schemes[] = {"https://", "market://", "itms-apps://", "itms-appss://"};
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

void Device::ShowAlert(std::string title, std::string message, List<std::string> buttons,
                       Reply<int> answered) {
  if (buttons.IsEmpty()) buttons.Add("OK");
  CallNextFrame([=] {
    Log("alert: " + title + ": " + message);
    answered(HasPlayer() ? AskInBox(title, message, buttons) : 0);
  });
}

std::string Device::AppVersion() { return APP_VERSION; }
