#include "shop/TavroIAPManager.h"

#include "platform/device/Device.h"
#include "platform/text/Localization.h"

DESCRIBE(TavroIAPManager)

void TavroIAPManager::DisplayNativeMessage(const std::string& title, const std::string& message) {
  Device::ShowAlert(title, message, {Localization::Get("button.ok")});
}
