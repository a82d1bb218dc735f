#include "tavern/TavernArtController.h"

#include "app/UIUtility.h"

DESCRIBE(TavernArtController, rightSideObjects, leftSideObjects)

void TavernArtController::OnStarted() {
  constexpr float way = 180, tallScreen = 1.9f;
  if (UIUtility::GetDeviceType() == UIUtility::DeviceType::Tablet) {
    if (rightSideObjects) rightSideObjects->SetLocalX(rightSideObjects->LocalPosition().x + way);
    if (leftSideObjects) leftSideObjects->SetLocalX(leftSideObjects->LocalPosition().x - way);
  }
  if (UIUtility::GetScreenRatio() < tallScreen) object->SetLocalY(object->LocalPosition().y + way);
}
