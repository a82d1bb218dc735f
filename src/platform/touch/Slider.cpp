/*
 * Turns the finger's place along the track into a value and shows that value by the anchors of the
 * handle and the filled part. Pressing and dragging both go through `Follow`, which reckons a
 * value and gives it to `Change`; `SetValue` bounds, stores and draws it. A press also notes two
 * things that hold until the release: how far the finger was beside the handle's middle, and
 * whether it has changed anything yet.
 */
#include "platform/touch/Slider.h"

#include <cmath>

#include "platform/drawing/Canvas.h"

DESCRIBE(Slider)

void Slider::OnStarted() { SetValue(value); }

void Slider::SetValue(float to) {
  // Rounded first and bounded afterwards, so that a bound which isn't whole still holds: with a
  // max of 2.5, 2.7 becomes 3 and then 2.5.
  value = Clamp(isWhole ? std::round(to) : to, min, max);
  // Equal bounds would divide by zero; the handle then stands at the beginning.
  const float part = max > min ? (value - min) / (max - min) : 0;
  if (handle) {
    // Both anchors get the same x, which makes it a point on the parent's width: 4 between 0 and
    // 10 stands at 0.4. The height stays as laid out.
    handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
    handle->SetAnchoredPosition({0, handle->AnchoredPosition().y});
  }
  if (filled) filled->SetAnchors({0, filled->AnchorMin().y}, {part, filled->AnchorMax().y});
}

const SceneObject& Slider::Track() const { return handle ? *handle->Parent() : *object; }

void Slider::OnPointerDown(const PointerEvent& event) {
  // Taken by its handle, it doesn't jump to the finger.
  Vector2 onHandle, at;
  // `at` is filled last and read below only when the whole chain held.
  const bool isTaken = handle && Pointer::ToLocal(*handle, event.position, onHandle) &&
                       handle->LocalRect().Contains(onHandle) &&
                       Pointer::ToLocal(Track(), event.position, at);
  const Rect rect = Track().LocalRect();
  // On a track from 0 to 200 with the value at a quarter, the middle is at 50. A finger at 58
  // gives 8, which `Follow` takes off again, so the press alone moves nothing.
  grabbedBeside =
      isTaken && max > min ? at.x - Lerp(rect.Left(), rect.Right(), (value - min) / (max - min)) : 0;
  const float before = value;
  Follow(event);
  isUnmoved = value == before;
}

void Slider::OnDrag(const PointerEvent& event) {
  constexpr float roll = 30;  // canvas units, 2 mm on a phone: so far a finger may roll while it taps
  const float before = value;
  Follow(event);
  // Once cleared it stays so until the next press: a drag there and back is no tap.
  if (value != before || (event.position - event.pressPosition).Length() > roll) isUnmoved = false;
}

void Slider::OnPointerUp(const PointerEvent& event) {
  if (!CanvasGroup::Allow(*object, &CanvasGroup::isInteractable)) return;
  const bool isSwitch = isWhole && max - min == 1;
  // The sum less the value is the other bound: between 0 and 1, 1 becomes 0. If the press has
  // already moved the switch, `isUnmoved` is false and it isn't turned back.
  if (isSwitch && isUnmoved && !event.isCutOff) Change(min + max - value);
  onReleased.Raise();
}

void Slider::Follow(const PointerEvent& event) {
  Vector2 at;
  const Rect rect = Track().LocalRect();
  // A track without width would divide by zero, so the value stays.
  if (rect.width <= 0 || !CanvasGroup::Allow(*object, &CanvasGroup::isInteractable) ||
      !Pointer::ToLocal(Track(), event.position, at))
    return;
  Change(Lerp(min, max, Clamp01((at.x - grabbedBeside - rect.x) / rect.width)));
}

void Slider::Change(float to) {
  const float before = value;
  SetValue(to);
  // Compared after bounding and rounding: a finger that moves within the same whole step raises
  // nothing.
  if (value != before) onChanged.Raise(value);
}
