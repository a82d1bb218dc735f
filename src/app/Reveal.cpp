/*
 * Supplies the steps from which a derived reveal is staged. A tap calls the derived class's Open,
 * which can draw on the shakes, bursts, light and words kept here. Darken sets the opening state
 * that DisplayShine, Say and LetTap then change. TearOpen raises isOpened and CoLeave raises
 * isDone, the two flags a holder watches. CoLeave also destroys the object, so it has to come
 * last.
 */
#include "app/Reveal.h"

#include "app/AndroidBackButtonController.h"
#include "app/CardPack.h"
#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/base/Chance.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(Reveal)

void Reveal::OnCreated() {
  tapButton->onClick.Join(this, [this] { Open(); });
  // Say moves the text, so its resting height is taken before the first words.
  if (unlockText) heightOfText = unlockText->object->LocalPosition().y;
}

void Reveal::HangUp(const std::string& name, bool isBelowMainMenu, const Ref<Button>& no) {
  // The empty anchor has to be passed: left out, the argument would default to menuAnchor.
  UIUtility::HangUp(object, name, isBelowMainMenu ? UIUtility::menuAnchor : Ref<SceneObject>());
  AndroidBackButtonController::Add(object, no);
}

void Reveal::Darken(float alpha) {
  constexpr float veiled = 0.88f;
  for (const Ref<Image>& dark : {overlay, veil}) dark->SetAlpha(0);
  unlockTextBg->SetAlpha(0);
  shine->object->SetLocalScale(0);
  if (unlockText) {
    unlockText->SetText("");
    unlockText->SetAlpha(0);
  }
  TweenFade(overlay, alpha, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(veil, veiled, 0.3f)->SetEase(Ease::OutSine);
  tapButtonText->SetAlpha(0);
  TweenScale(tapButtonText->object, 1.07f, 0.7f)->SetEase(Ease::InOutSine)->SetLoops(-1, true);
  LetTap(true);
}

void Reveal::LetTap(bool answers) {
  tapButton->SetInteractable(answers);
  TweenFade(tapButtonText, answers ? 1 : 0, 0.2f);
}

void Reveal::GrowIn(Ref<SceneObject> thing) {
  thing->SetActive(true);
  thing->SetLocalScale(0);
  TweenScale(thing, scale, 0.5f)->SetEase(Ease::OutBack);
  TweenLocalAngles(thing, {0, 0, float(Chance::Range(-3, 3))}, 0.5f)->SetEase(Ease::OutBack);
}

void Reveal::Jolt(Ref<SceneObject> thing, Vector3 restingScale, Way way) {
  // A shake still running would go on moving the thing after the reset below. Stopping it may also
  // cut GrowIn short, so the full scale has to come from the caller.
  StopTweens(thing);
  thing->SetLocalScale(restingScale);
  thing->SetAnchoredPosition({});
  const Shake push = way == Way::Sideways ? Shake{.strength = 25, .vibrato = 8, .height = 1 / 25.0f}
                                          : Shake{.strength = 40, .vibrato = 10};
  TweenShakeAnchoredPosition(thing, 0.5f, push)->SetEase(Ease::OutBounce);
  TweenShakeScale(thing, 0.3f, {.strength = 0.5f, .vibrato = 10})->SetEase(Ease::OutBounce);
}

void Reveal::Bounce(Ref<SceneObject> thing, Vector3 restingScale, Way way) {
  Jolt(thing, restingScale, way);
  Burst(PackOpenParticlePrefab, thing->Position());
  Device::Vibrate(Device::Haptic::Heavy);
}

void Reveal::Burst(const Template& particles, Vector3 at) {
  const Ref<SceneObject> burst = Create(particles, object);
  burst->SetLocalScale(1.5f);
  burst->SetPosition(at);
}

void Reveal::TearOpen(Ref<CardPack> pack) {
  PlaySound(FMODAudioManager::FMODSoundEvent::CardPackOpen);
  // A holder sees the pack as open from here on, while the dissolve is still running.
  isOpened = true;
  Burst(PackDissolveParticlePrefab, pack->object->Position());
  Start(pack, pack->CoDissolve());
  DisplayShine();
  PlaySound(FMODAudioManager::FMODSoundEvent::NewUnlock);
}

void Reveal::DisplayShine() {
  // HideShine leaves the angle alone, so the light turns on its first showing and afterwards just
  // grows.
  TweenScale(shine->object, 4, 1)->SetEase(Ease::OutSine);
  TweenLocalAngles(shine->object, {0, 0, 45}, 1)->SetEase(Ease::OutSine);
}

void Reveal::HideShine() { TweenScale(shine->object, 0, 1)->SetEase(Ease::OutSine); }

void Reveal::Say(const std::string& text) {
  constexpr float rise = 55;
  TweenFade(unlockTextBg, 0.6f, 1);
  unlockText->SetText(text);
  // The start is reckoned from the stored height, not the present one, so words said in quick
  // succession don't drift: with a height of 100 the text starts at 45 and rises to 100.
  unlockText->object->SetLocalY(heightOfText - rise);
  TweenFade(unlockText, 1, 0.2f)->SetEase(Ease::OutSine);
  TweenLocalY(unlockText->object, heightOfText, 0.3f)->SetEase(Ease::OutBack);
}

void Reveal::FallSilent() {
  TweenFade(unlockTextBg, 0, 1);
  TweenFade(unlockText, 0, 1);
}

// The veil is gone after 1.4 seconds, just as the thing has shrunk away (0.6 + 0.8). isDone
// follows at 1.6, which leaves LetThrough 0.2 seconds to act before the object is destroyed.
Co Reveal::CoLeave(Ref<SceneObject> thing, float swollen) {
  PlaySound(FMODAudioManager::FMODSoundEvent::CardEnterDeck);
  Device::Vibrate(Device::Haptic::Light);
  TweenFade(overlay, 0, 0.5f);
  // The buttons below it don't answer before.
  TweenFade(veil, 0, 1.4f)->SetEase(Ease::InSine)->OnDone([this] { LetThrough(); });
  TweenScale(shine->object, 1, 0.5f);
  TweenFade(shine, 0, 0.3f);
  TweenFade(unlockTextBg, 0, 0.5f);
  for (const Ref<Text>& text : {unlockText, tapButtonText}) TweenFade(text, 0, 0.5f);
  TweenScale(thing, swollen, 0.3f)->SetEase(Ease::OutSine);
  co_await Seconds(0.6f);
  TweenScale(thing, 0, 0.8f)->SetEase(Ease::InSine);
  co_await Seconds(1);
  isDone = true;
  Destroy(object);
}

void Reveal::LetThrough() {
  for (const Ref<SceneObject>& part : {overlay->object, tapButton->object}) part->SetActive(false);
}
