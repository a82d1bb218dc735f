/*
 * Throws the pictures below the object apart and ends when none is left to see. Play gives them
 * their velocity, spin and times; OnUpdate then moves those whose time has come and starts their
 * fades. A fade's end switches its piece off and calls TryFinish, which OnUpdate also calls when
 * it counts no piece left. TryFinish acts once per Play, guarded by `_playing`, and may start the
 * destruction.
 */
#include "widgets/UIPackScatter.h"

#include <algorithm>

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/drawing/Image.h"

DESCRIBE(UIPackScatter)

void UIPackScatter::OnEnabled() {
  if (playOnAwake) Play();
}

// In radial mode a piece flies away from the origin of its anchored position. One that lies there
// has no direction and gets a random one.
Vector2 UIPackScatter::LaunchDirection(Vector2 from) const {
  const auto normalised = [](Vector2 v) { return v.Length() > 0 ? v / v.Length() : v; };
  const Vector2 direction = normalised(useRadialExplosion ? from : Chance::InUnitDisc());
  return direction.Length() < 0.01f ? normalised(Chance::InUnitDisc()) : direction;
}

void UIPackScatter::Play() {
  // A second call during a burst would clear pieces whose fades still run.
  if (_playing) return;
  _pieces.Clear();
  _activeFades = 0;
  const double now = Clock::Seconds();
  for (const Ref<Image>& image : object->GetAllBelow<Image>()) {
    const Ref<SceneObject> rt = image->object;
    if (rt == object || !rt->IsActive()) continue;
    // The jitter comes before the direction is taken, so it also changes the way the piece flies.
    if (ripJitterRadius > 0)
      rt->SetAnchoredPosition(rt->AnchoredPosition() + Chance::InUnitDisc() * ripJitterRadius);
    const Vector2 direction = LaunchDirection(rt->AnchoredPosition());
    const float speed = Chance::Range(initialSpeedRange.x, initialSpeedRange.y);
    const float kick = Chance::Range(extraVerticalKick.x, extraVerticalKick.y);
    const float spin = Chance::Range(angularVelocityRange.x, angularVelocityRange.y);
    // The sign is drawn apart from the speed, so that with a range of 90 to 360 no piece spins
    // slower than 90 either way.
    const float side = Chance::Fraction() < 0.5f ? -1 : 1;
    // With the default settings a piece starts 0.05 to 0.17 seconds after Play and begins to fade
    // by 0.32 at the latest.
    const double start = now + startDelay + Chance::Range(0.0f, perPieceStaggerMax);
    const double fadeStart = start + Chance::Range(0.0f, extraFadeDelayMax);
    _pieces.Add({rt, image, direction * speed + Vector2{0, kick}, side * spin, start, fadeStart, {}});
  }
  _playing = true;
}

void UIPackScatter::Move(Piece& piece) const {
  const float seconds = Clock::FrameTime();
  piece.velocity.y += seconds * gravityY;
  // The share taken off is held at 1, so a long frame stops the piece and does not turn it back.
  // At a damping of 1.2 a frame of 0.05 seconds leaves 0.94 of the speed.
  if (linearDamping > 0) piece.velocity = piece.velocity * (1 - std::min(seconds * linearDamping, 1.0f));
  piece.rt->SetAnchoredPosition(piece.rt->AnchoredPosition() + piece.velocity * seconds);
  piece.rt->SetLocalAngles({0, 0, piece.rt->LocalAngles().z + seconds * piece.angularVelocity});
  if (angularDamping > 0) piece.angularVelocity *= 1 - std::min(seconds * angularDamping, 1.0f);
}

void UIPackScatter::BeginFade(Piece& piece) {
  piece.fadingStarted = true;
  // A picture that is already invisible needs no tween; OnUpdate counts it as finished.
  if (piece.img->Alpha() <= 0) return;
  ++_activeFades;
  piece.fadeTween = TweenFade(piece.img, 0, fadeDuration)->SetEase(fadeEase);
  // The component may be gone when the fade ends, so the callback tests it first.
  piece.fadeTween->OnDone([self = Ref<UIPackScatter>(this), rt = piece.rt] {
    if (self) self->EndFade(rt);
  });
}

void UIPackScatter::EndFade(Ref<SceneObject> piece) {
  --_activeFades;
  if (piece) piece->SetActive(false);
  TryFinish();
}

void UIPackScatter::OnUpdate() {
  if (!_playing) return;
  const double now = Clock::Seconds();
  int finished = 0;
  for (int i = 0; i < _pieces.Count(); ++i) {
    Piece& piece = _pieces[i];
    if (!piece.rt || !piece.img) {
      ++finished;
      continue;
    }
    piece.motionStarted |= now >= piece.startTime;
    if (piece.motionStarted) Move(piece);
    if (!piece.fadingStarted && now >= piece.fadeStartTime) BeginFade(piece);
    finished += !piece.rt->IsSwitchedOn() || (piece.fadingStarted && piece.img->Alpha() <= 0.001f);
  }
  // With no pieces at all this holds in the first update, and the burst ends there.
  if (finished >= _pieces.Count()) TryFinish();
}

void UIPackScatter::TryFinish() {
  const bool isSeen = _pieces.Any([](const Piece& piece) {
    return piece.rt && piece.img && piece.rt->IsActive() && piece.img->Alpha() > 0.001f;
  });
  // A picture can fall below the visible limit shortly before its tween is done; the count makes
  // the end wait for EndFade.
  if (!_playing || isSeen || _activeFades > 0) return;
  _playing = false;
  if (destroyOnComplete) Start(this, CoDestroy());
}

// Ends a burst early. The count of fades is cleared after the loop, since TryFinish would
// otherwise wait for fades that were stopped.
void UIPackScatter::ForceComplete() {
  for (Piece& piece : _pieces) {
    if (piece.fadeTween) piece.fadeTween->Stop();
    if (piece.rt) piece.rt->SetActive(false);
  }
  _activeFades = 0;
  TryFinish();
}

Co UIPackScatter::CoDestroy() {
  co_await Seconds(destroyDelay);
  Destroy(object);
}
