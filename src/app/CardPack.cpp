/*
 * Switches between pictures of the whole, the torn and the halved foil, then lets the halves fall
 * and fade. The halves are hidden at creation and `CoDissolve` doesn't show them, so `TearApart`
 * has to come before it.
 */
#include "app/CardPack.h"

#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"

DESCRIBE(CardPack)

void CardPack::OnCreated() {
  for (const Ref<Image>& torn : {packOpen, packRIPLFront, packRIPRFront, packRIPLBack, packRIPRBack})
    torn->object->SetActive(false);
  packInside->SetActive(false);
}

void CardPack::Tear() {
  pack->object->SetActive(false);
  packOpen->object->SetActive(true);
  packInside->SetActive(true);
}

void CardPack::TearApart() {
  pack->object->SetActive(false);
  packOpen->object->SetActive(false);
  packInside->SetActive(false);
  for (const Ref<Image>& half : {packRIPLFront, packRIPRFront, packRIPLBack, packRIPRBack})
    half->object->SetActive(true);
}

Co CardPack::CoDissolve() {
  const List<Ref<Image>> halves{packRIPLFront, packRIPLBack, packRIPRFront, packRIPRBack};
  // Each half gets a material of its own, so that the fade doesn't reach other pictures sharing
  // the original.
  for (const Ref<Image>& half : halves) half->SetMaterial(half->GetMaterial()->Copy());
  TweenFade(packShadow, 0, 0.1f)->SetEase(Ease::OutSine);

  const struct {
    float side, fall, seconds;
  } ways[] = {{-1, float(Chance::Range(-4, -2)), Chance::Range(0.8f, 1.0f)},
              {1, float(Chance::Range(-5, -2)), Chance::Range(0.8f, 1.0f)}};
  for (int i = 0; i < halves.Count(); ++i) {
    // Indices 0 and 1 are the left half's front and back, 2 and 3 the right's. Dividing by 2 gives
    // both sides of a half the same fall and duration, while the tilt is drawn for each picture.
    const auto& [side, fall, seconds] = ways[i / 2];
    const Ref<SceneObject> half = halves[i]->object;
    TweenPosition(half, half->Position() + Vector3(0.5f * side, fall), seconds)->SetEase(Ease::InQuad);
    TweenLocalAngles(half, {0, 0, -side * float(Chance::Range(3, 10))}, seconds)->SetEase(Ease::InQuad);
  }
  // The fade begins 0.1 seconds into the fall and lasts one second, so it ends after the halves'
  // 0.8 to 1 second of falling.
  co_await Seconds(0.1f);
  const auto fade = [halves](float left) {
    for (const Ref<Image>& half : halves) {
      const Held<Material> material = half->GetMaterial();
      material->SetFloat("_Fade", left);
      half->SetMaterial(material);  // it looks different now
    }
  };
  co_await TweenNumber(
      this, [] { return 1.0f; }, fade, 0, 1)
      ->SetEase(Ease::InOutSine);
}
