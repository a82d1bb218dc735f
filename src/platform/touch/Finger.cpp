/*
 * Follows up to ten pointers and tells components of presses, clicks, drags and hovering. Press,
 * Move and Release each look up what lies under the finger. Press also picks who will hear the
 * rest, and a drag takes over once the finger is far enough from where it began. Listeners are
 * taken out of the finger's state before they hear an end, so that none hears it twice.
 */
#include "platform/touch/Finger.h"

#include "platform/base/Log.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/Component.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/Slider.h"

std::array<Finger, 10> Finger::all;

void Finger::ForgetAll() {
  for (Finger& finger : all) finger.CutOff();  // for those who outlive the scene
  all = {};
}

// ---------------------------------------------------------------- who hears it

namespace {

template <class Handler>
bool Hears(Component& component) {
  const auto* handler = component.IsEnabled() ? dynamic_cast<Handler*>(&component) : nullptr;
  // A drag handler is asked as well. One that refuses doesn't count, so Nearest may go on to the
  // parents.
  if constexpr (std::is_same_v<Handler, DragHandler>) {
    bool can = false;
    if (handler) CallGuarded("drag", component.object->name, [&] { can = handler->CanBeDragged(); });
    return can;
  }
  return handler;
}

}  // namespace

template <class Handler>
Finger::Listeners Finger::Of(const Ref<SceneObject>& object) {
  Listeners found{object, {}};
  for (Component* component : object->Components())
    if (Hears<Handler>(*component)) found.components.Add(component);
  return found;
}

template <class Handler>
Finger::Listeners Finger::Nearest(Ref<SceneObject> from) {
  for (; from; from = from->Parent())
    if (Listeners found = Of<Handler>(from); !found.components.IsEmpty()) return found;
  return {};
}

template <class Handler>
void Finger::Tell(const Listeners& listeners, void (Handler::*call)(const PointerEvent&),
                  const PointerEvent& event, bool isEnding) {
  for (const Ref<Component>& listener : listeners.components) {
    const Held<Component> component(listener);
    // Each listener is looked at again, as one told before may have removed it or switched it off.
    // Endings reach switched-off ones too, so that what heard a beginning can tidy up.
    if (!component || !(isEnding || component->IsActiveAndEnabled())) continue;
    CallGuarded("pointer event", component->object->name,
                [&] { (dynamic_cast<Handler&>(*component).*call)(event); });
  }
}

PointerEvent Finger::Now() const {
  PointerEvent event;
  event.position = position, event.pressPosition = pressPosition, event.delta = delta;
  event.world = Screen::ToWorld(position);
  event.hit = hit;
  if (isDragging) event.dragged = drag.object;
  event.finger = int(this - all.data());
  return event;
}

// ---------------------------------------------------------------- hovering

void Finger::Look() {
  hit = isSeen ? Pointer::HitAt(position) : Ref<SceneObject>();
  // A press whose listeners are off ends here as cut off, so `drag` may be empty after a look.
  if (isDown && (up.AreOff() || drag.AreOff())) EndPress(true);
  if (this == &all[0]) Hover();
}

void Finger::Hover() {
  List<Ref<SceneObject>> under;
  for (Ref<SceneObject> at = hit; at; at = at->Parent()) under.Add(at);
  if (under == entered) return;
  // Objects in both lists hear nothing, so going from one child to its sibling doesn't leave the
  // parent.
  const List<Ref<SceneObject>> before = std::exchange(entered, under);
  const PointerEvent event = Now();
  for (const auto& object : before)
    if (object && !under.Contains(object))
      Tell(Of<PointerExitHandler>(object), &PointerExitHandler::OnPointerExit, event, true);
  for (const auto& object : under) {
    if (before.Contains(object)) continue;
    if (object && object->IsActive())
      Tell(Of<PointerEnterHandler>(object), &PointerEnterHandler::OnPointerEnter, event, false);
    else
      entered.Remove(object);  // switched off by one that heard of it before
  }
}

// ---------------------------------------------------------------- pressing and dragging

void Finger::Press(Vector2 at) {
  if (isDown) CutOff();                   // its release was never heard
  hasMouse = hasMouse && at == position;  // a mouse is pressed where it was seen last
  delta = {};
  position = pressPosition = at;
  isDown = isSeen = true;
  Look();
  for (Ref<SceneObject> object = hit; object; object = object->Parent()) {
    const Ref<ScrollView> list = object->Get<ScrollView>();
    if (!list || !list->Catch()) continue;
    drag = Of<DragHandler>(object);  // the touch holds a gliding list and is nothing else
    return BeginDrag();
  }
  // What has only just come in under the finger isn't what the player aimed at. A list can be taken by it.
  const auto hasJustCome = [&](const auto& what) { return what && !Pointer::WasHitAt(at, *what->object); };
  // A slider that has just come in allows neither press nor drag. A button that has just come in
  // still allows a drag, since `drag` is set before the button is asked about.
  if (!hit || hasJustCome(hit->GetInParents<Slider>())) return;
  drag = Nearest<DragHandler>(hit);
  if (hasJustCome(hit->GetInParents<Button>())) return;
  pressed = hit;
  up = Nearest<PointerUpHandler>(hit);
  click = Nearest<PointerClickHandler>(hit);
  // Told last, when the listeners for release and click are already in place.
  Tell(Nearest<PointerDownHandler>(hit), &PointerDownHandler::OnPointerDown, Now(), false);
}

void Finger::Move(Vector2 to) {
  if (!isDown) isSeen = hasMouse = true;
  delta = to - position;
  position = to;
  Look();
  if (!isDown || !drag.object) return;
  // Measured from where the press began, not along the way. The move that begins a drag is told as
  // a drag too.
  if (!isDragging && (position - pressPosition).Length() >= DragHandler::threshold) BeginDrag();
  if (isDragging) Tell(drag, &DragHandler::OnDrag, Now(), false);
}

void Finger::BeginDrag() {
  isDragging = true;
  const PointerEvent event = Now();
  Tell(drag, &DragHandler::OnBeginDrag, event, false);
  // An object that is both dragged and clicked keeps its click; a button inside a dragged list
  // loses it and hears its release now.
  if (click.object != drag.object) click = {};
  if (up.object != drag.object) Tell(std::exchange(up, {}), &PointerUpHandler::OnPointerUp, event, true);
}

Ref<SceneObject> Finger::Clicked() const {
  if (!click.object) return {};
  if (Nearest<PointerClickHandler>(hit).object == click.object) return hit;
  // A button sinks when it is pressed, and may slip from under a finger that rests on its edge.
  if (!pressed || (position - pressPosition).Length() >= DragHandler::threshold) return {};
  constexpr float slip = 24;
  const Rect rect = pressed->LocalRect();
  Vector2 local;
  // With a right edge at 100, a finger at 110 still clicks and one at 130 doesn't. Inside the
  // rectangle it is no slip: something else was hit there.
  const bool hasSlipped =
      Pointer::ToLocal(*pressed, position, local) && !rect.Contains(local) &&
      Rect{rect.x - slip, rect.y - slip, rect.width + 2 * slip, rect.height + 2 * slip}.Contains(local);
  return hasSlipped ? pressed : Ref<SceneObject>();
}

void Finger::EndPress(bool isCutOff) {
  // Made while `click`, `drag` and `isDragging` still hold, as Now and Clicked read them.
  PointerEvent event = Now(), tap = event;
  event.isCutOff = isCutOff;
  tap.hit = isCutOff ? Ref<SceneObject>() : Clicked();
  const Listeners clicked = tap.hit ? click : Listeners();
  const Listeners released = std::exchange(up, {}), dropped = std::exchange(drag, {});
  const bool wasDragging = std::exchange(isDragging, false);
  click = {};
  Tell(released, &PointerUpHandler::OnPointerUp, event, true);
  // Not told as an ending: a button that was switched off by the release isn't clicked.
  Tell(clicked, &PointerClickHandler::OnPointerClick, tap, false);
  if (wasDragging) Tell(dropped, &DragHandler::OnEndDrag, event, true);
}

void Finger::Release(Vector2 at, bool isCutOff) {
  if (isDown && at != position) Move(at);
  Look();
  if (isDown) EndPress(isCutOff);
  // A mouse stays seen and goes on hovering. A touch is gone, and the last look lets what the
  // first finger had entered hear the exit.
  isSeen = hasMouse = hasMouse && isDown;
  isDown = false;
  Look();
}
