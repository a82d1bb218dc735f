#include "tavern/TavernArtController.h"

#include <algorithm>

#include "app/UIUtility.h"
#include "platform/drawing/Screen.h"

DESCRIBE(TavernArtController, rightSideObjects, leftSideObjects)

void TavernArtController::OnStarted() {
  constexpr float way = 180, tallScreen = 1.9f, phoneWidth = 1080;
  if (UIUtility::GetDeviceType() == UIUtility::DeviceType::Tablet) {
    // No farther than the canvas is wider: small tablets have the shape of a phone.
    const float aside = std::clamp((Screen::Size().x - phoneWidth) / 2, 0.0f, way);
    if (rightSideObjects) rightSideObjects->SetLocalX(rightSideObjects->LocalPosition().x + aside);
    if (leftSideObjects) leftSideObjects->SetLocalX(leftSideObjects->LocalPosition().x - aside);
  }
  if (UIUtility::GetScreenRatio() < tallScreen) object->SetLocalY(object->LocalPosition().y + way);
}
