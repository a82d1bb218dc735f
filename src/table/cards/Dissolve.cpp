/*
 * Tweens one shared number and writes it into the material of the image at each step.
 */
#include "table/cards/Dissolve.h"

#include "platform/drawing/Image.h"

void Dissolve::Run(const Ref<Image>& image, float seconds, float delay) const {
  // The tween holds the amount itself, so it may outlive this `Dissolve`.
  const auto shared = amount;
  TweenNumber(
      image, [shared] { return *shared; },
      [shared, image](float value) {
        *shared = value;
        const Held<Material> material = image->GetMaterial();
        if (!material) return;
        material->SetFloat("_Fade", value);
        image->SetMaterial(material);  // it looks different now
      },
      to, seconds)
      ->SetEase(ease)
      ->SetDelay(delay);
}
