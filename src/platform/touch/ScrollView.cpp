#include "platform/touch/ScrollView.h"

#include <cmath>

#include "platform/base/Clock.h"
#include "platform/touch/Layouts.h"

DESCRIBE(ScrollView)

namespace {
constexpr float friction = 2;          // of a glide: it covers half its speed in canvas units
constexpr float slowest = 15;          // canvas units a second; slower than that it rests
constexpr float spring = 13;           // how hard the ends pull back
constexpr float give = 0.55f;          // how much of the finger's way the content follows beyond its ends
constexpr float catchable = 150;       // a slower glide doesn't swallow the touch that stops it
constexpr float hair = 0.5f;           // canvas units that nobody sees
constexpr float rememberedFor = 0.1f;  // seconds of a drag that decide how fast it goes on
}  // namespace

// ---------------------------------------------------------------- measures

float ScrollView::Hidden() const {
  const Vector2 size = content->Size(), window = Window().Size();
  const Vector3 scale = content->LocalScale();
  return std::max(0.0f, isHorizontal ? size.x * scale.x - window.x : size.y * scale.y - window.y);
}

float ScrollView::Offset() const {
  const Rect rect = content->LocalRect(), window = Window().LocalRect();
  const Vector3 place = content->LocalPosition(), scale = content->LocalScale();
  return isHorizontal ? window.Left() - (place.x + rect.Left() * scale.x)
                      : place.y + rect.Top() * scale.y - window.Top();
}

float ScrollView::Beyond() const {
  const float offset = Offset(), beyond = offset - Clamp(offset, 0.0f, Hidden());
  return std::abs(beyond) < hair ? 0 : beyond;
}

void ScrollView::SetOffset(float offset) {
  const float by = offset - Offset();
  if (std::abs(by) < 0.001f) return;
  const Vector3 place = content->LocalPosition();
  content->SetLocalPosition(isHorizontal ? place - Vector3(by, 0) : place + Vector3(0, by));
}

float ScrollView::Position() const {
  const float hidden = content ? Hidden() : 0;
  return hidden > 0 ? Clamp01(Offset() / hidden) : 0;
}

void ScrollView::SetPosition(float position) {
  Layouts::Update(content.Get());  // rows that came since the last frame count
  speed = 0;
  SetOffset(Clamp01(position) * Hidden());
}

void ScrollView::ScrollBy(float distance) {
  speed = 0;
  SetOffset(Clamp(Offset() + distance, 0.0f, Hidden()));
}

void ScrollView::ShowChild(Ref<SceneObject> child) {
  Layouts::Update(content.Get());
  const Rect rect = child->LocalRect(), window = Window().LocalRect();
  const auto edge = [&](Vector2 corner) {
    return Along(Window().WorldToLocal(child->LocalToWorld(corner)).XY());
  };
  const float start = edge({rect.Left(), rect.Top()}), end = edge({rect.Right(), rect.Bottom()});
  const float first = Along({window.Left(), window.Top()}), last = Along({window.Right(), window.Bottom()});
  if (start > first)
    ScrollBy(first - start);
  else if (end < last)
    ScrollBy(last - end);
}

// ---------------------------------------------------------------- under the finger

float ScrollView::Stretched(float offset) const {
  const float end = Hidden(), length = isHorizontal ? Window().Size().x : Window().Size().y;
  const float beyond = offset - Clamp(offset, 0.0f, end);
  return offset - beyond + std::copysign((1 - 1 / (std::abs(beyond) * give / length + 1)) * length, beyond);
}

float ScrollView::Unstretched(float offset) const {
  const float end = Hidden(), length = isHorizontal ? Window().Size().x : Window().Size().y;
  const float beyond = offset - Clamp(offset, 0.0f, end);
  const float part = std::min(std::abs(beyond) / length, 0.95f);
  return offset - beyond + std::copysign((1 / (1 - part) - 1) * length / give, beyond);
}

float ScrollView::FingerAt(Vector2 screenPosition) const {
  Vector2 local;
  if (!Pointer::ToLocal(Window(), screenPosition, local)) throw Gone("scrolling seen from its edge");
  return Along(local);
}

bool ScrollView::CanBeDragged() const { return IsActiveAndEnabled() && content && Hidden() > hair; }

bool ScrollView::Catch() {
  if (heldBy >= 0 || !CanBeDragged()) return false;
  const bool isCaught = std::abs(speed) > catchable || Beyond() != 0;
  speed = 0;
  return isCaught;
}

// Its menu may shrink away below the finger.
static bool CanBeTouched(const SceneObject& window, Vector2 at) {
  Vector2 local;
  return Pointer::ToLocal(window, at, local);
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  if (!CanBeDragged() || !CanBeTouched(Window(), event.position)) return;
  heldBy = event.finger;
  speed = 0;
  // The way the finger went before the drag began is left out, or the content would jump.
  const float pressed = FingerAt(event.pressPosition), way = FingerAt(event.position) - pressed;
  grabbed = Unstretched(Offset()) - pressed - Clamp(way, -threshold, threshold);
  recent = {{Clock::Now() - Clock::ToMicros(Clock::FrameTime()), Offset()}};
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (heldBy != event.finger || !CanBeTouched(Window(), event.position)) return;
  SetOffset(Stretched(grabbed + FingerAt(event.position)));
  recent.Add({Clock::Now(), Offset()});
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
  if (heldBy != event.finger) return;
  heldBy = -1;
  const Clock::Micros now = Clock::Now();
  recent.RemoveAll([&](const Sample& sample) { return now - sample.time > Clock::ToMicros(rememberedFor); });
  if (recent.IsEmpty() || event.isCutOff || now == recent.First().time) return;
  speed = (Offset() - recent.First().offset) / (float(now - recent.First().time) * 1e-6f);
}

void ScrollView::OnDisabled() {
  heldBy = -1;
  speed = 0;
}

// ---------------------------------------------------------------- on its own

void ScrollView::OnUpdate() {
  if (!content || heldBy >= 0) return;
  if (!recent.IsEmpty() && recent.Last().time == Clock::Now()) return;  // the finger has just moved it
  const float beyond = Beyond();
  if (beyond == 0 && speed == 0) return;
  const float offset = Offset(), time = Clock::FrameTime();
  if (beyond == 0) {
    const float kept = std::exp(-friction * time);
    SetOffset(offset + speed * (1 - kept) / friction);
    speed = std::abs(speed) < slowest ? 0 : speed * kept;
    return;
  }
  // The exact way of a spring that doesn't swing: the same at every frame rate.
  const float pull = speed + spring * beyond, kept = std::exp(-spring * time);
  const float next = (beyond + pull * time) * kept;
  speed = (speed - spring * pull * time) * kept;
  const bool isBack = std::abs(next) < hair || next * beyond < 0;
  if (isBack) speed = 0;
  SetOffset(offset - beyond + (isBack ? 0 : next));
}
