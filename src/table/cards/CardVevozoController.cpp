/*
 * Fades both texts and crumbles the three pictures, which share one amount through a single
 * `Dissolve`.
 */
#include "table/cards/CardVevozoController.h"

#include "platform/drawing/Image.h"
#include "platform/drawing/Material.h"
#include "platform/text/Text.h"
#include "table/cards/Dissolve.h"

DESCRIBE(CardVevozoController)

void CardVevozoController::Dissolve() {
  for (const Ref<Text>& text : {valueText, iconText}) TweenFade(text, 0, 1)->SetEase(Ease::OutSine);
  // A copy per picture keeps the fade off other users of the same material.
  for (const Ref<Image>& image : {cardBg, cardImage, cardShadow})
    image->SetMaterial(image->GetMaterial() ? image->GetMaterial()->Copy()
                                            : Material::Load("normalDissolveMat"));
  const struct Dissolve dissolve(1, 0, Ease::InOutSine);
  dissolve.Run(cardBg, 1.5f);
  dissolve.Run(cardImage, 1.3f);
  // Begins half a second late, from wherever the amount stands.
  dissolve.Run(cardShadow, 1.2f, 0.5f);
}
