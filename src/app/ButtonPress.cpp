/*
 * Answers pointer events by tweening the button's height, scale and shadow between a noted rest
 * pose and a pressed one. The pose is read at creation and again before a wobble or a press,
 * provided that nothing is moving the button. Only a press that was accepted sets `mouseDown`, and
 * only then does the release lead back to the noted pose.
 */
#include "app/ButtonPress.h"

#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/touch/Button.h"

DESCRIBE(ButtonPress)

namespace {
constexpr float depth = 10, shrinking = 0.02f, seconds = 0.2f;
}

void ButtonPress::OnCreated() {
  button = Get<Button>();
  Setup();
}

void ButtonPress::Setup() {
  orgY = object->LocalPosition().y;
  orgScale = object->LocalScale();
  const Ref<SceneObject> shadow = object->FindChild("buttonShadow"), face = object->FindChild("buttonBg");
  // A child of that name without an `Image` doesn't count as a shadow, and the tweens leave it
  // out.
  buttonShadow = shadow && shadow->Get<Image>() ? shadow : Ref<SceneObject>();
  if (buttonShadow) shadowOrgPos = buttonShadow->LocalPosition();
  buttonOrgPos = face ? face->LocalPosition() : Vector3();
}

void ButtonPress::OnDestroyed() { StopTweens(this); }

// A list or a menu may have put the button elsewhere since it was made.
void ButtonPress::NoteRest() {
  // Read in mid-motion, a half-sunk pose would be taken for rest, and the button would settle
  // there.
  if (!mouseDown && !HasTweens(this) && !HasTweens(object)) Setup();
}

void ButtonPress::Enter() {
  if (HasTweens(object)) return;  // a menu is still bringing it in
  NoteRest();
  TweenShakeScale(object, seconds, {.strength = 0.05f, .vibrato = 10, .randomness = 90, .isFadingOut = true})
      ->SetEase(Ease::OutBack)
      ->SetOwner(this)
      ->OnDone([this] {
        // A press that came during the wobble has its own scale tween, which this must not
        // override.
        if (!mouseDown) object->SetLocalScale(orgScale);
      });
}

// The tweens are the component's own: whoever stops the button's tweens in order to move it leaves them
// alone.
void ButtonPress::Down() {
  if (!button || !button->Answers()) return;
  NoteRest();
  mouseDown = true;
  // From a height of 40 and a scale of 1, the button goes to 30 and 0.98.
  const float y = object->LocalPosition().y - depth;
  TweenLocalY(object, y, seconds)->SetEase(Ease::OutSine)->SetOwner(this);
  TweenScale(object, orgScale - Vector3::One() * shrinking, seconds)->SetEase(Ease::OutSine)->SetOwner(this);
  if (buttonShadow)
    TweenLocalPosition(buttonShadow, buttonOrgPos, seconds)->SetEase(Ease::OutSine)->SetOwner(this);

  using Sound = FMODAudioManager::FMODSoundEvent;
  const Sound sound = customButtonSoundEvent == Sound::none ? Sound::ButtonClick : customButtonSoundEvent;
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->PlaySoundEvent(sound, false);
  Device::Vibrate(Device::Haptic::Selection);
}

void ButtonPress::Up() {
  // A release without an accepted press changes nothing; the flag is cleared in the same step.
  if (!std::exchange(mouseDown, false)) return;
  TweenLocalY(object, orgY, seconds)->SetEase(Ease::OutBack)->SetOwner(this);
  TweenScale(object, orgScale, seconds)->SetEase(Ease::OutBack)->SetOwner(this);
  if (buttonShadow)
    TweenLocalPosition(buttonShadow, shadowOrgPos, seconds)->SetEase(Ease::OutBack)->SetOwner(this);
}
