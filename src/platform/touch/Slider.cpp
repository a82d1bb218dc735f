#include "platform/touch/Slider.h"

#include <cmath>

#include "platform/drawing/Canvas.h"

DESCRIBE(Slider, min, max, isWhole, value, handle, filled)

void Slider::OnStarted() { SetValue(value); }

void Slider::SetValue(float to) {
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
  // Taken by its handle, it doesn't jump to the finger.
  Vector2 onHandle, at;
  const bool isTaken = handle && Pointer::ToLocal(*handle, event.position, onHandle) &&
                       handle->LocalRect().Contains(onHandle) &&
                       Pointer::ToLocal(Track(), event.position, at);
  const Rect rect = Track().LocalRect();
  grabbedBeside =
      isTaken && max > min ? at.x - Lerp(rect.Left(), rect.Right(), (value - min) / (max - min)) : 0;
  Follow(event);
}

void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::OnPointerUp(const PointerEvent&) {
  if (CanvasGroup::Allow(*object, &CanvasGroup::isInteractable)) onReleased.Raise();
}

void Slider::Follow(const PointerEvent& event) {
  Vector2 at;
  const Rect rect = Track().LocalRect();
  if (rect.width <= 0 || !CanvasGroup::Allow(*object, &CanvasGroup::isInteractable) ||
      !Pointer::ToLocal(Track(), event.position, at))
    return;
  const float before = value;
  SetValue(Lerp(min, max, Clamp01((at.x - grabbedBeside - rect.x) / rect.width)));
  if (value != before) onChanged.Raise(value);
}
