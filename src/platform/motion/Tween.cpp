/*
 * Changes values over time: a tween reads the clock, works out its pass and a part from 0 to 1,
 * eases that and writes it through a track, a step function or both. `Custom` and the setters run
 * none of the functions they are given; start values are read when the tween is first shown, after
 * any delay. `Advance` decides whether to show anything now, `ShowAt` finds pass and part, and
 * `Write` applies the eased value. The common properties are constant tracks, shared by the tweens
 * that move them.
 */
#include "platform/motion/Tween.h"

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Graphic.h"
#include "platform/motion/TweenTrack.h"
#include "platform/motion/Tweens.h"

template <class Call>
static void Guarded(const Call& call) {
  CallGuarded("tween", {}, call);
}

// ---------------------------------------------------------------- its life

// Tweens are memory of the same few sizes as routines, and come and go as often.
void* Tween::operator new(size_t size) { return Co::promise_type::operator new(size); }
void Tween::operator delete(void* memory, size_t size) { Co::promise_type::operator delete(memory, size); }

// Time runs from here, so a delay counts from the making of the tween, not from `SetDelay`. The
// check uses the member, since the parameter has been moved from.
Tween::Tween(Ref<Kept> target, float seconds)
    : target(std::move(target)),
      start(Clock::Now()),
      length(std::max<Clock::Micros>(0, Clock::ToMicros(seconds))) {
  *this->target;  // throws when there is nothing to move
}

Held<Tween> Tween::Custom(Ref<Kept> target, float seconds, std::function<Step()> begin) {
  const Held<Tween> tween(new Tween(std::move(target), seconds));
  tween->begin = std::move(begin);
  Tweens::Add(*tween);
  return tween;
}

Held<Tween> Tween::SetEase(Ease to) {
  ease = to;
  return this;
}

Held<Tween> Tween::SetDelay(float seconds) {
  delay = std::max<Clock::Micros>(0, Clock::ToMicros(seconds));
  return this;
}

Held<Tween> Tween::SetOwner(Ref<Kept> to) {
  owner = std::move(to);
  hasOwner = true;
  return this;
}

// A negative count repeats forever; 0 and 1 both mean a single pass.
Held<Tween> Tween::SetLoops(int count, bool backAndForth) {
  loops = count;
  isBackAndForth = backAndForth;
  return this;
}

Held<Tween> Tween::SetCalm() {
  isCalm = true;
  return this;
}

Held<Tween> Tween::OnStep(std::function<void(float)> call) {
  onStep = std::move(call);
  return this;
}

Held<Tween> Tween::OnDone(std::function<void()> call) {
  onDone = std::move(call);
  return this;
}

// The flag lets a callback stop its own tween: the `ShowAt` that is still running then writes
// nothing more and skips `onDone`.
void Tween::Stop() {
  isStopped = true;
  End();
}

// A quarter of the largest number stands for forever and leaves room for sums. An endless tween of
// no length gets 0 instead, so it ends at once and nothing is divided by its length.
Clock::Micros Tween::Whole() const {
  return loops < 0 && length > 0 ? INT64_MAX / 4 : length * std::max(1, loops);
}

void Tween::Forget() {
  begin = nullptr;
  step = nullptr;
  onStep = nullptr;
  onDone = nullptr;
}

void Tween::Advance() {
  if (IsOver()) return;
  if (IsOrphan()) return End();
  const Clock::Micros now = Clock::Now() - start - delay;
  // Only the middle of a calm tween waits for the calm beat; its first and last moments are shown
  // without waiting. During the delay `now` is negative and nothing is shown.
  const bool canWait = isCalm && hasBegun && now < Whole();
  if (now >= 0 && !(canWait && !Clock::IsTime(Clock::calm))) ShowAt(now);
}

void Tween::ShowAt(Clock::Micros now) {
  const Clock::Micros whole = Whole();
  const bool isEnding = now >= whole;
  if (isEnding) now = whole;
  // With a length of 1 s and 3 loops, 2.5 s gives pass 2, part 0.5 and an elapsed part of 0.83. At
  // the end `now / length` would give pass 3, so the last pass is named outright.
  const int64_t nextPass = length == 0 ? 0 : isEnding ? std::max(1, loops) - 1 : now / length;
  const float part = isEnding ? 1 : float(now - nextPass * length) / float(length);
  // An endless tween has no whole to measure, so `onStep` gets the part of the present pass.
  elapsedPart = loops < 0 ? part : isEnding ? 1 : float(double(now) / double(whole));

  if (!std::exchange(hasBegun, true)) {
    if (track) track->ReadStart(*this);
    if (begin) Guarded([&] { step = begin(); });
  }
  // `Write(1)` comes before `pass` changes because the old pass decides which way round a
  // back-and-forth tween goes. With only a track both writes are left out: the one below sets the
  // property anyway.
  if (nextPass != pass) {
    if (step) Write(1);  // a pass is played to its end before the next one begins
    pass = nextPass;
    if (step) Write(0);
  }
  Write(part);
  if (onStep && !isStopped) Guarded([&] { onStep(elapsedPart); });
  if (!isEnding || isStopped) return;
  End();
  if (onDone) Guarded(onDone);
}

void Tween::Write(float part) {
  if (isStopped || !target) return;
  // Turned round before easing, so the way back retraces the same curve: with InQuad, a quarter
  // into it gives 0.75, eased to 0.5625.
  if (isBackAndForth && pass % 2) part = 1 - part;
  if (!isEasingItself) part = Eased(ease, part);
  if (track) Guarded([&] { track->Write(*this, part); });
  if (step) Guarded([&] { step(part); });
}

// ---------------------------------------------------------------- the common properties

namespace {

// These casts check nothing: such a track must be started on a SceneObject, which the parameter
// types of the functions below see to.
SceneObject& Object(Kept& of) { return static_cast<SceneObject&>(of); }
const SceneObject& Object(const Kept& of) { return static_cast<const SceneObject&>(of); }
void Put(const Vector3& v, float* values) { values[0] = v.x, values[1] = v.y, values[2] = v.z; }
Vector3 AsVector(const float* v) { return {v[0], v[1], v[2]}; }

template <auto read, auto write, bool isAngle = false>
constexpr Tween::Track ofThree{[](const Kept& of, float* v) { Put((Object(of).*read)(), v); },
                               [](Kept& of, const float* v) { (Object(of).*write)(AsVector(v)); }, 3,
                               isAngle};
// `Put` writes three floats here too, so the array for reading needs room for three although the
// count is 2.
template <auto read, auto write>
constexpr Tween::Track ofTwo{[](const Kept& of, float* v) { Put((Object(of).*read)(), v); },
                             [](Kept& of, const float* v) { (Object(of).*write)({v[0], v[1]}); }, 2};
template <float Vector3::* axis>
constexpr Tween::Track ofLocalAxis{[](const Kept& of, float* v) { *v = Object(of).LocalPosition().*axis; },
                                   [](Kept& of, const float* v) {
                                     // The place is read anew at each write and changed in one
                                     // axis only, so that tweens of x and y can run on one object
                                     // together.
                                     Vector3 place = Object(of).LocalPosition();
                                     place.*axis = *v;
                                     Object(of).SetLocalPosition(place);
                                   },
                                   1};
template <float Vector2::* axis>
constexpr Tween::Track ofAnchoredAxis{
    [](const Kept& of, float* v) { *v = Object(of).AnchoredPosition().*axis; },
    [](Kept& of, const float* v) {
      Vector2 place = Object(of).AnchoredPosition();
      place.*axis = *v;
      Object(of).SetAnchoredPosition(place);
    },
    1};

// The cast settles which `SetLocalScale` is meant, as an overloaded name can't be passed for an
// `auto` template parameter.
constexpr auto setScale = static_cast<void (SceneObject::*)(const Vector3&)>(&SceneObject::SetLocalScale);
constexpr const Tween::Track& position = ofThree<&SceneObject::Position, &SceneObject::SetPosition>;
constexpr const Tween::Track& localPosition =
    ofThree<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>;
constexpr const Tween::Track& anchoredPosition =
    ofTwo<&SceneObject::AnchoredPosition, &SceneObject::SetAnchoredPosition>;
constexpr const Tween::Track& size = ofTwo<&SceneObject::Size, &SceneObject::SetSize>;
constexpr const Tween::Track& scale = ofThree<&SceneObject::LocalScale, setScale>;
constexpr const Tween::Track& angles = ofThree<&SceneObject::Angles, &SceneObject::SetAngles, true>;
constexpr const Tween::Track& localAngles =
    ofThree<&SceneObject::LocalAngles, &SceneObject::SetLocalAngles, true>;

template <class T>
constexpr Tween::Track alphaOf{[](const Kept& of, float* v) { *v = static_cast<const T&>(of).Alpha(); },
                               [](Kept& of, const float* v) { static_cast<T&>(of).SetAlpha(*v); }, 1};
constexpr Tween::Track color{
    [](const Kept& of, float* v) {
      const Color& c = static_cast<const Graphic&>(of).GetColor();
      // Alpha is part of the track, so the `to` of `TweenColor` must carry the alpha that is
      // wanted at the end.
      v[0] = c.r, v[1] = c.g, v[2] = c.b, v[3] = c.a;
    },
    [](Kept& of, const float* v) { static_cast<Graphic&>(of).SetColor({v[0], v[1], v[2], v[3]}); }, 4};
}  // namespace

Held<Tween> TweenPosition(Ref<SceneObject> object, Vector3 to, float seconds) {
  return position.Start(object, {to.x, to.y, to.z}, seconds);
}
Held<Tween> TweenLocalPosition(Ref<SceneObject> object, Vector3 to, float seconds) {
  return localPosition.Start(object, {to.x, to.y, to.z}, seconds);
}
Held<Tween> TweenLocalX(Ref<SceneObject> object, float to, float seconds) {
  return ofLocalAxis<&Vector3::x>.Start(object, {to}, seconds);
}
Held<Tween> TweenLocalY(Ref<SceneObject> object, float to, float seconds) {
  return ofLocalAxis<&Vector3::y>.Start(object, {to}, seconds);
}
Held<Tween> TweenAnchoredPosition(Ref<SceneObject> object, Vector2 to, float seconds) {
  return anchoredPosition.Start(object, {to.x, to.y}, seconds);
}
Held<Tween> TweenAnchoredX(Ref<SceneObject> object, float to, float seconds) {
  return ofAnchoredAxis<&Vector2::x>.Start(object, {to}, seconds);
}
Held<Tween> TweenAnchoredY(Ref<SceneObject> object, float to, float seconds) {
  return ofAnchoredAxis<&Vector2::y>.Start(object, {to}, seconds);
}
Held<Tween> TweenScale(Ref<SceneObject> object, Vector3 to, float seconds) {
  return scale.Start(object, {to.x, to.y, to.z}, seconds);
}
Held<Tween> TweenScale(Ref<SceneObject> object, float to, float seconds) {
  return scale.Start(object, {to, to, to}, seconds);
}
Held<Tween> TweenAngles(Ref<SceneObject> object, Vector3 to, float seconds) {
  return angles.Start(object, {to.x, to.y, to.z}, seconds);
}
Held<Tween> TweenLocalAngles(Ref<SceneObject> object, Vector3 to, float seconds) {
  return localAngles.Start(object, {to.x, to.y, to.z}, seconds);
}
Held<Tween> TweenSize(Ref<SceneObject> object, Vector2 to, float seconds) {
  return size.Start(object, {to.x, to.y}, seconds);
}
Held<Tween> TweenFade(Ref<Graphic> graphic, float toAlpha, float seconds) {
  return alphaOf<Graphic>.Start(graphic, {toAlpha}, seconds);
}
Held<Tween> TweenFade(Ref<CanvasGroup> group, float toAlpha, float seconds) {
  return alphaOf<CanvasGroup>.Start(group, {toAlpha}, seconds);
}
Held<Tween> TweenColor(Ref<Graphic> graphic, Color to, float seconds) {
  return color.Start(graphic, {to.r, to.g, to.b, to.a}, seconds);
}

// ---------------------------------------------------------------- shakes

Held<Tween> TweenShakeAnchoredPosition(Ref<SceneObject> object, float seconds, Shake shake) {
  return anchoredPosition.StartShake(object, seconds, shake);
}
Held<Tween> TweenShakeScale(Ref<SceneObject> object, float seconds, Shake shake) {
  return scale.StartShake(object, seconds, shake);
}

// ---------------------------------------------------------------- any number

Held<Tween> TweenNumber(Ref<Kept> target, std::function<float()> get, std::function<void(float)> set,
                        float to, float seconds) {
  // `get` runs when the tween is first shown, so a delayed one starts from the number of that
  // moment. Once `target` is gone, `set` is no longer called.
  return Tween::Custom(target, seconds, [get = std::move(get), set = std::move(set), to]() -> Tween::Step {
    // At part 1 `to` itself is set, free of rounding. From 10 to 20, an eased part of 0.25 sets
    // 12.5.
    return [set, from = get(), to](float part) { set(part == 1 ? to : Lerp(from, to, part)); };
  });
}
