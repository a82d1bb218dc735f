#pragma once
#include <functional>

#include "platform/base/Clock.h"
#include "platform/base/Enum.h"
#include "platform/base/Geometry.h"
#include "platform/base/List.h"
#include "platform/base/Pending.h"
#include "platform/objects/SceneObject.h"

class Graphic;
class CanvasGroup;

FREE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
          InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, InExpo, OutExpo, InOutExpo)
float Eased(Ease ease, float t);

// A value on its way from where it is to where it shall be.
//
//   TweenScale(card->object, Vector3::One(), 0.3f)->SetEase(Ease::OutBack)->SetDelay(0.1f);
//   co_await TweenFade(image, 0, 0.2f);
//
// Tweens never cancel each other: each frame they write in the order in which they were started. One ends
// silently when what it moves has gone; a stopped one does not call back, but whoever waits for it goes on.
class Tween final : public Pending {
 public:
  using Step = std::function<void(float eased)>;  // 0 to 1, beyond for back
  struct Track;  // how a property is read and written; the common tweens need no functions of their own

  // For what the operations below don't cover. `begin` is called when the delay is over.
  static Held<Tween> Custom(Ref<Kept> target, float seconds, std::function<Step()> begin);

  Held<Tween> SetEase(Ease ease);         // OutQuad where none is named
  Held<Tween> SetDelay(float seconds);    // the start value is read when it is over
  Held<Tween> SetOwner(Ref<Kept> owner);  // `StopTweens(owner)` then stops it, not `StopTweens(target)`
  Held<Tween> SetLoops(int count, bool isBackAndForth = false);  // -1: for ever
  Held<Tween> SetCalm();  // so slow that few pictures a second will do
  Held<Tween> OnStep(std::function<void(float elapsedPart)> call);
  Held<Tween> OnDone(std::function<void()> call);
  void Stop();

 private:
  friend class Tweens;
  friend class TweenSequence;
  friend void StopTweens(Ref<Kept> target);
  friend bool HasTweens(Ref<Kept> target);
  Tween(Ref<Kept> target, float seconds);
  static void* operator new(size_t size);
  static void operator delete(void* memory, size_t size);
  bool IsOrphan() const { return !target || (hasOwner && !owner); }
  bool BelongsTo(const Kept* one) const { return (hasOwner ? owner : target).Get() == one; }
  Clock::Micros Whole() const;               // all its passes, without the delay
  void Advance();                            // to the clock's moment
  void ShowAt(Clock::Micros sinceItsDelay);  // also ends it
  void Write(float part);                    // of one pass
  void Forget();                             // what its functions hold, which may be the tween itself

  Ref<Kept> target, owner;
  const Track* track = nullptr;
  float from[4], to[4];
  std::function<Step()> begin;
  Step step;
  std::function<void(float)> onStep;
  std::function<void()> onDone;
  std::vector<Clock::Micros> stops;  // moments inside that no skip may pass over
  Clock::Micros start, length, delay = 0;
  int64_t pass = 0;
  float elapsedPart = 0;
  int loops = 1;
  Ease ease = Ease::OutQuad;
  bool hasOwner = false, hasBegun = false, isStopped = false, isBackAndForth = false, isCalm = false;
  bool isEasingItself = false;  // a shake eases each of its swings
};

// Tweens one after the other or together, started as one. It runs evenly; `SetEase` on what `Play` returns
// bends the time of the whole.
class TweenSequence {
 public:
  TweenSequence& Append(Held<Tween> tween);  // after all that came before
  TweenSequence& Join(Held<Tween> tween);    // together with the last appended one
  TweenSequence& Wait(float seconds);
  TweenSequence& Call(std::function<void()> call);
  Held<Tween> Play(Ref<Kept> target);

 private:
  struct Part {
    Held<Tween> tween;  // or a call
    std::function<void()> call;
    Clock::Micros at;
  };
  struct Playing;
  List<Part> parts;
  Clock::Micros lastStart = 0, end = 0;
};

// ---- positions: in the world, in the parent, from the anchors
Held<Tween> TweenPosition(Ref<SceneObject> object, Vector3 to, float seconds);
Held<Tween> TweenOnto(Ref<SceneObject> object, Ref<SceneObject> place,
                      float seconds);  // also while that moves
Held<Tween> TweenLocalPosition(Ref<SceneObject> object, Vector3 to, float seconds);
Held<Tween> TweenLocalX(Ref<SceneObject> object, float to, float seconds);
Held<Tween> TweenLocalY(Ref<SceneObject> object, float to, float seconds);
Held<Tween> TweenLocalMoveBy(Ref<SceneObject> object, Vector3 by, float seconds);  // adds to what others do
Held<Tween> TweenAnchoredPosition(Ref<SceneObject> object, Vector2 to, float seconds);
Held<Tween> TweenAnchoredX(Ref<SceneObject> object, float to, float seconds);
Held<Tween> TweenAnchoredY(Ref<SceneObject> object, float to, float seconds);
Held<Tween> TweenPath(Ref<SceneObject> object, List<Vector3> worldPoints, float seconds);  // a smooth curve
// ---- the rest of a rectangle
Held<Tween> TweenScale(Ref<SceneObject> object, Vector3 to, float seconds);
Held<Tween> TweenScale(Ref<SceneObject> object, float to, float seconds);
Held<Tween> TweenAngles(Ref<SceneObject> object, Vector3 to, float seconds);       // the short way round
Held<Tween> TweenLocalAngles(Ref<SceneObject> object, Vector3 to, float seconds);  // the short way round
Held<Tween> TweenSize(Ref<SceneObject> object, Vector2 to, float seconds);
// ---- looks
Held<Tween> TweenFade(Ref<Graphic> graphic, float toAlpha, float seconds);
Held<Tween> TweenFade(Ref<CanvasGroup> group, float toAlpha, float seconds);
Held<Tween> TweenColor(Ref<Graphic> graphic, Color to, float seconds);
// ---- any number
Held<Tween> TweenNumber(Ref<Kept> target, std::function<float()> get, std::function<void(float)> set,
                        float to, float seconds);

// Shakes end where they began. `vibrato`: swings a second; `randomness`: degrees by which each swing may
// miss the opposite side.
struct Shake {
  float strength = 1;
  int vibrato = 10;
  float randomness = 90;
  bool isFadingOut = true;
  float height = 1;  // of a position's swings, as a part of their width: 0 only from side to side
};
Held<Tween> TweenShakeAnchoredPosition(Ref<SceneObject> object, float seconds, Shake shake);
Held<Tween> TweenShakeScale(Ref<SceneObject> object, float seconds, Shake shake);

// Stops what was made for this very object, image, text or named owner, where it stands.
// Moves, turns and scales belong to the object: `StopTweens(card->object)`.
void StopTweens(Ref<Kept> target);
void StopAllTweens();
bool HasTweens(Ref<Kept> target);
