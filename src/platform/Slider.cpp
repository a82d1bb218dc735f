/*
 * Turns a finger's place along the track into a value between `min` and `max`, and moves the
 * handle and the filled part to match. Both pointer events go through `Follow`, which alone raises
 * `onChanged`; a value set by code through `SetValue` is silent.
 */
#include "platform/Slider.h"

#include <cmath>

#include "platform/Canvas.h"

DESCRIBE(Slider, min, max, isWhole, value, handle, filled)

void Slider::OnStarted() { SetValue(value); }

void Slider::SetValue(float to) {
  // Clamped after rounding, so the limits hold even where they aren't whole.
  value = Clamp(isWhole ? std::round(to) : to, min, max);
  const float part = max > min ? (value - min) / (max - min) : 0;
  if (handle) {
    handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
    handle->SetAnchoredPosition({0, handle->AnchoredPosition().y});
  }
  if (filled) filled->SetAnchors({0, filled->AnchorMin().y}, {part, filled->AnchorMax().y});
}

const SceneObject& Slider::Track() const { return handle ? *handle->Parent() : *object; }

void Slider::OnPointerDown(const PointerEvent& event) {
  Vector2 at;
  const bool isOnHandle = handle && Pointer::ToLocal(*handle, event.position, at) &&
                          std::abs(at.x - handle->LocalRect().Center().x) < handle->Size().x / 2;
  // Remembers how far beside its middle the handle was grabbed, so it doesn't jump under the
  // finger; a press elsewhere brings the middle there.
  grabbedBeside = isOnHandle ? at.x - handle->LocalRect().Center().x : 0;
  Follow(event);
}

void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  Vector2 at;
  const Rect rect = Track().LocalRect();
  if (rect.width <= 0 || !CanvasGroup::Allow(*object, &CanvasGroup::isInteractable) ||
      !Pointer::ToLocal(Track(), event.position, at))
    return;
  const float before = value;
  // With a track from -100, 200 wide, a finger at 50 and a grab of 10 beside, this is 140 / 200 =
  // 0.7 of the range.
  SetValue(Lerp(min, max, Clamp01((at.x - grabbedBeside - rect.x) / rect.width)));
  if (value != before) onChanged.Raise(value);
}
