/*
 * Dissolves a card: its texts fade out within a second while the shadow, picture and background
 * run the _Fade value of their materials down to 0. The shadow starts half a second late and ends
 * last, at 1.7 seconds.
 */
#include "cards/CardVevozoController.h"

#include "platform/drawing/Image.h"
#include "platform/drawing/Material.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"

DESCRIBE(CardVevozoController, valueText, iconText, cardShadow, cardImage, cardBg)

void CardVevozoController::Dissolve() {
  fade = 1;
  for (const Ref<Text>& text : {valueText, iconText}) TweenFade(text, 0, 1)->SetEase(Ease::OutSine);
  Fade(cardBg, 1.5f, 0);
  Fade(cardImage, 1.3f, 0);
  Fade(cardShadow, 1.2f, 0.5f);
}

void CardVevozoController::Fade(Ref<Image> image, float seconds, float delay) {
  // An existing material is copied, so that other images using it do not dissolve too.
  const Held<Material> own =
      image->GetMaterial() ? image->GetMaterial()->Copy() : Material::Load("normalDissolveMat");
  image->SetMaterial(own);
  TweenNumber(
      this, [this] { return fade; },
      [this, own](float value) {
        fade = value;
        own->SetFloat("_Fade", value);
      },
      0, seconds)
      ->SetEase(Ease::InOutSine)
      ->SetDelay(delay);
}
