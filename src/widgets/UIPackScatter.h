/*
 * Holds the settings of the burst and what is remembered of its pieces between frames. Play fills
 * the list, OnUpdate works through it, and the counter of running fades tells TryFinish when it
 * may end.
 */
#pragma once
#include "platform/base/Fields.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"

class Image;

// Lets a torn card pack fly apart: every picture below the object is flung outwards, falls, spins and fades;
// then the object removes itself.
class UIPackScatter : public Component {
 public:
  FIELDS(UIPackScatter)
  FIELD(bool, playOnAwake) = true;
  FIELD(float, startDelay) = 0.05f;
  // Least and greatest speed, in units of the anchored position a second.
  FIELD(Vector2, initialSpeedRange){200, 600};
  // Added to the vertical speed alone; the range leans upwards.
  FIELD(Vector2, extraVerticalKick){-50, 150};
  // Gravity is added to the velocity, so a negative value pulls down.
  FIELD(float, gravityY = -1400, linearDamping = 1.2f);
  // Degrees a second, before a random sign is put to it.
  FIELD(Vector2, angularVelocityRange){90, 360};
  FIELD(float, angularDamping) = 1;
  FIELD(float, perPieceStaggerMax) = 0.12f;
  // The extra delay counts from the piece's own start, not from Play.
  FIELD(float, fadeDuration = 0.5f, extraFadeDelayMax = 0.15f);
  FIELD(Ease, fadeEase) = Ease::OutQuad;
  FIELD(float, ripJitterRadius) = 6;
  FIELD(bool, useRadialExplosion) = true;
  FIELD(bool, destroyOnComplete) = true;
  FIELD(float, destroyDelay) = 0.1f;

  void Play();
  void TryFinish();
  void ForceComplete();  // spare

 protected:
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  struct Piece {
    Ref<SceneObject> rt;
    Ref<Image> img;
    Vector2 velocity;
    float angularVelocity;
    // On the scale of Clock::Seconds, not counted from Play.
    double startTime, fadeStartTime;
    Held<Tween> fadeTween;
    bool fadingStarted = false, motionStarted = false;
  };
  Vector2 LaunchDirection(Vector2 from) const;
  void Move(Piece& piece) const;
  void BeginFade(Piece& piece);
  void EndFade(Ref<SceneObject> piece);
  Co CoDestroy();

  List<Piece> _pieces;
  bool _playing = false;
  // Raised in BeginFade and lowered in EndFade; the burst cannot end while it is above 0.
  int _activeFades = 0;
};
