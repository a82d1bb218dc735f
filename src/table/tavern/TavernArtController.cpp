/*
 * Moves the side groups apart and the room up by the shape of the screen, at the start and after
 * each resize.
 */
#include "table/tavern/TavernArtController.h"

#include <algorithm>
#include <utility>

#include "app/UIUtility.h"
#include "platform/drawing/Screen.h"

DESCRIBE(TavernArtController)

void TavernArtController::OnStarted() {
  Screen::onResized.Join(this, [this] { Fit(); });
  Fit();
}

void TavernArtController::Fit() {
  constexpr float way = 180, phoneWidth = 1080;
  const bool isTablet = UIUtility::GetDeviceType() == UIUtility::DeviceType::Tablet;
  // No farther than the canvas is wider: small tablets have the shape of a phone.
  const Vector2 to{isTablet ? std::clamp((Screen::Size().x - phoneWidth) / 2, 0.0f, way) : 0,
                   UIUtility::IsScreenTall() ? 0 : way};
  // Only the difference is added, so `Fit` can run again and again. A tablet 1280 wide asks for
  // (1280 - 1080) / 2 = 100; coming from 180, by.x is -80 and both sides draw in.
  const Vector2 by = to - std::exchange(moved, to);
  if (rightSideObjects) rightSideObjects->SetLocalX(rightSideObjects->LocalPosition().x + by.x);
  if (leftSideObjects) leftSideObjects->SetLocalX(leftSideObjects->LocalPosition().x - by.x);
  object->SetLocalY(object->LocalPosition().y + by.y);
}
