/*
 * Swaps the open and shut pictures with a squash that springs back, and plays a card's meal as a
 * timed sequence.
 */
#include "app/HungryBox.h"

#include "platform/motion/Tween.h"
#include "platform/sound/Sound.h"

DESCRIBE(HungryBox, shut, open, landlord)

void HungryBox::SetOpen(bool isOpen) {
  // Asking again for the same state must not restart the squash.
  if (open->IsSwitchedOn() == isOpen) return;
  open->SetActive(isOpen);
  shut->SetActive(!isOpen);
  const Ref<SceneObject> shown = isOpen ? open : shut;
  shown->SetLocalScale({1.12f, 0.86f, 1});
  TweenScale(shown, 1, 0.35f)->SetEase(Ease::OutBack);
}

bool HungryBox::IsNear(const Ref<SceneObject>& card) const {
  // Measured in the box's own space, so the reach of 230 scales with the box.
  const Vector3 away = object->WorldToLocal(card->Position());
  return away.XY().Length() < 230;
}

Co HungryBox::CoEat(Ref<SceneObject> card) {
  SetOpen(true);
  TweenPosition(card, object->LocalToWorld({0, 30}), 0.3f);
  TweenLocalAngles(card, {0, 0, 0}, 0.3f);
  // The card arrives after 0.3 s and lies there for another 0.45 s before the box shuts.
  co_await Seconds(0.75f);
  Sound::PlayOnce("event:/ShopBoxEats");
  SetOpen(false);
  TweenShakeAngles(object, 0.4f, {.strength = 6, .vibrato = 12});
  co_await Seconds(0.25f);
  if (!landlord) co_return;
  Sound::PlayOnce("event:/DadorLaugh");
  co_await TweenScale(landlord, {1.025f, 0.965f, 1}, 0.09f)->SetEase(Ease::InOutSine)->SetLoops(8, true);
}
