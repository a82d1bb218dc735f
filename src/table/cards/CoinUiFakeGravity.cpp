/*
 * Moves a coin by hand, frame by frame, without a physics engine. `Launch` finds the canvas, draws
 * a random speed and switches the updates on; `OnUpdate` then applies gravity, moves and tilts the
 * coin, and ends the flight once it lies wholly outside the padded canvas. The measuring methods
 * need `canvasRt`, so nothing runs before `Launch` has set it.
 */
#include "table/cards/CoinUiFakeGravity.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(CoinUiFakeGravity)

void CoinUiFakeGravity::Launch() {
  const Ref<Canvas> canvas = object->GetInParents<Canvas>();
  if (!canvas) {
    LogError("[CoinUiFakeGravity] No parent Canvas found.");
    SetEnabled(false);
    return;
  }
  canvasRt = canvas->object;
  if (bringToFrontOnLaunch) BringToFront();
  velocity = {Chance::Range(horizontalSpeedRange.x, horizontalSpeedRange.y),
              Chance::Range(initialUpSpeedRange.x, initialUpSpeedRange.y)};
  const bool isStraight = std::abs(velocity.x) < 0.001f;
  // The coin tilts to the side it flies to; one that flies straight up or down tosses for it.
  rotateDir = (isStraight ? Chance::Fraction() < 0.5f : velocity.x < 0) ? -1 : 1;
  if (coinShadow) TweenLocalPosition(coinShadow->object, {25, -50, 0}, 0.3f)->SetEase(Ease::OutSine);
  // Brings the angle between -180 and 180: 350 becomes -10, so the tilt doesn't take the long way
  // round.
  currentZ = std::remainder(object->LocalAngles().z, 360.0f);
  active = true;
  SetEnabled(true);
  if (disableOnFinish) object->SetActive(true);
}

void CoinUiFakeGravity::BringToFront() {
  object->SetParent(canvasRt);
  object->SetAsLastSibling();
}

void CoinUiFakeGravity::OnUpdate() {
  if (!active) return;
  const float seconds = Clock::FrameTime();
  velocity.y = std::max(velocity.y - gravity * seconds, -maxFallSpeed);
  object->SetAnchoredPosition(object->AnchoredPosition() + velocity * seconds);

  const float target = rotateDir * GetVerticalProgress01() * maxTiltDegrees;
  // Closes a share of the gap that depends on the time passed, so the tilt looks alike at any
  // frame rate: at 12 and a 60th of a second, about 18 percent.
  currentZ += (target - currentZ) * Clamp01(1 - std::exp(-tiltSmoothing * seconds));
  object->SetLocalAngles({0, 0, currentZ});

  if (!IsFullyOutOfCanvas()) return;
  active = false;
  if (disableOnFinish)
    object->SetActive(false);
  else
    SetEnabled(false);
}

Rect CoinUiFakeGravity::BoundsInCanvas() const {
  Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  // A tilted coin reaches further than its size tells, hence the box around all its corners.
  for (const Vector3& corner : object->Corners()) {
    const Vector3 at = canvasRt->WorldToLocal(corner);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float CoinUiFakeGravity::GetVerticalProgress01() const {
  const Rect canvas = canvasRt->LocalRect();
  const float top = canvas.Top() - topBiasPixels, bottom = canvas.Bottom();
  // 0 at the top, 1 at the bottom; a canvas without height gives 0 instead of a division by zero.
  return top == bottom ? 0 : Clamp01((BoundsInCanvas().Center().y - top) / (bottom - top));
}

bool CoinUiFakeGravity::IsFullyOutOfCanvas() const {
  const Rect canvas = canvasRt->LocalRect();
  const float edge = extraPaddingPixels;
  return !BoundsInCanvas().Overlaps(
      {canvas.x - edge, canvas.y - edge, canvas.width + 2 * edge, canvas.height + 2 * edge});
}
