/*
 * Runs the sample card as a loop: dealing ends in a flip, and a card dropped at the box is
 * dissolved and dealt again. isBusy shuts out taps and drags while such a routine runs; CoFlip
 * clears it, so CoDeal and CoBeEaten stay busy until their final flip ends. isHeld marks a drag,
 * during which OnUpdate moves the card towards the finger position that OnDrag stored.
 */
#include "app/SampleCard.h"

#include "app/HungryBox.h"
#include "platform/base/Clock.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Material.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/sound/Sound.h"

DESCRIBE(SampleCard, front, back, shadow, dealtAfter)

void SampleCard::OnStarted() {
  home = object->LocalPosition();
  homeAngles = object->LocalAngles();
  Start(this, CoDeal());
}

Co SampleCard::CoDeal() {
  isBusy = true;
  ShowSide(false);
  object->SetLocalPosition(home + Vector3(0, 2200));
  object->SetLocalAngles({-80, -50, 40});
  co_await Seconds(dealtAfter);
  Sound::PlayOnce("event:/CardMoves");
  TweenLocalAngles(object, homeAngles, 0.5f)->SetEase(Ease::OutCubic);
  co_await TweenLocalPosition(object, home, 0.5f)->SetEase(Ease::OutCubic);
  co_await Seconds(0.15f);
  co_await CoFlip();
}

void SampleCard::ShowSide(bool toFront) {
  isFront = toFront;
  front->SetActive(toFront);
  back->SetActive(!toFront);
}

Co SampleCard::CoFlip() {
  isBusy = true;
  Sound::PlayOnce("event:/CardFlip");
  TweenScale(object, 1.12f, 0.14f);
  co_await TweenLocalAngles(object, homeAngles + Vector3(0, 90, 0), 0.14f)->SetEase(Ease::InSine);
  // At 90 degrees the card is edge on, so the sides change places unseen. Going on from -90 rather
  // than 90 brings the new side round without mirroring it.
  ShowSide(!isFront);
  object->SetLocalAngles(homeAngles + Vector3(0, -90, 0));
  TweenScale(object, 1, 0.25f)->SetEase(Ease::OutBack);
  co_await TweenLocalAngles(object, homeAngles, 0.25f)->SetEase(Ease::OutBack);
  isBusy = false;
}

// It crumbles in the box's mouth, and a fresh one is dealt.
Co SampleCard::CoBeEaten(Ref<HungryBox> box) {
  isBusy = true;
  Sound::PlayOnce("event:/CardDissapear");
  // The fade is written to a copy, so other users of the loaded material keep theirs, and one copy
  // for all graphics lets a single number dissolve the whole card.
  const Held<Material> crumbling = Material::Load("normalDissolveMat")->Copy();
  const List<Ref<Graphic>> graphics = object->GetAllBelow<Graphic>();
  const List<Held<Material>> before =
      graphics.Select([](const Ref<Graphic>& graphic) { return graphic->GetMaterial(); });
  for (const Ref<Graphic>& graphic : graphics) graphic->SetMaterial(crumbling);
  Start(box, box->CoEat(object));
  if (const Ref<SceneObject> embers = Pool::Named("Game").Take("UICardDissolvePart", object->Parent()))
    embers->SetPosition(box->object->Position());
  TweenScale(object, 0.75f, 0.8f);
  co_await TweenNumber(
      this, [crumbling] { return crumbling->GetFloat("_Fade"); },
      [crumbling](float fade) { crumbling->SetFloat("_Fade", fade); }, 0, 0.8f)
      ->SetEase(Ease::Linear);
  co_await Seconds(0.5f);
  // The same object is dealt again, so it needs its own materials back; both lists share one
  // order.
  for (int i = 0; i < graphics.Count(); ++i) graphics[i]->SetMaterial(before[i]);
  object->SetLocalScale(1);
  dealtAfter = 0;
  co_await CoDeal();
}

// ---------------------------------------------------------------- under the finger

void SampleCard::Lift(bool isUp) {
  TweenScale(object, isUp ? 1.1f : 1, 0.18f)->SetEase(Ease::OutBack);
  if (shadow) TweenLocalPosition(shadow, isUp ? Vector3(14, -34) : Vector3(4, -8), 0.18f);
}

void SampleCard::OnPointerDown(const PointerEvent&) {
  if (isBusy) return;
  object->SetAsLastSibling();
  Lift(true);
}

void SampleCard::OnPointerUp(const PointerEvent&) {
  if (!isBusy) Lift(false);
}

void SampleCard::OnPointerClick(const PointerEvent&) {
  // isHeld can tell a drag from a tap here as long as the click arrives before OnEndDrag clears
  // it.
  if (!isBusy && !isHeld) Start(this, CoFlip());  // the end of a drag counts as a click, too
}

void SampleCard::OnBeginDrag(const PointerEvent& event) {
  if (isBusy) return;
  isHeld = true;
  // A lift or a return home still under way would pull against OnUpdate.
  StopTweens(object);
  Sound::PlayOnce("event:/CardSelect");
  OnDrag(event);
}

void SampleCard::OnDrag(const PointerEvent& event) { finger = event.world; }

void SampleCard::OnUpdate() {
  if (!isHeld) return;
  const Vector3 from = object->LocalPosition(), to = object->Parent()->WorldToLocal(finger);
  // At 60 frames a second this goes 18 / 60 = 0.3 of the remaining way. The cap at 1 keeps a frame
  // longer than 1/18 second from overshooting the finger.
  const Vector3 step = (to - from) * std::min(1.0f, 18 * Clock::FrameTime());
  object->SetLocalPosition(from + step);
  object->SetLocalScale(Lerp(object->LocalScale(), Vector3(1.12f, 1.12f, 1.12f), 0.2f));
  // It leans the way it is drawn, like a card held at its middle.
  const auto lean = [](float speed) { return Clamp(speed, -32.0f, 32.0f); };
  const Vector3 wanted(lean(step.y * 1.4f), lean(-step.x * 1.4f), lean(-step.x * 0.3f));
  object->SetLocalAngles(Lerp(object->LocalAngles(), wanted, 0.25f));
  if (const Ref<HungryBox> box = FindComponent<HungryBox>()) box->SetOpen(box->IsNear(object));
}

void SampleCard::OnEndDrag(const PointerEvent&) {
  // A drag refused while busy never set isHeld, so its end does nothing. Clearing it first also
  // stops OnUpdate from fighting the tweens home.
  if (!std::exchange(isHeld, false)) return;
  const Ref<HungryBox> box = FindComponent<HungryBox>();
  if (box && box->IsNear(object)) {
    Start(this, CoBeEaten(box));
    return;
  }
  Lift(false);
  TweenLocalAngles(object, homeAngles, 0.35f)->SetEase(Ease::OutBack);
  TweenLocalPosition(object, home, 0.35f)->SetEase(Ease::OutBack);
}
