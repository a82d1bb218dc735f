/*
 * On start, hands the material of `cardImage` to the `RotateCardHighlight` on the same object,
 * which writes the tilt into it.
 */
#include "table/cards/ChangeShader.h"

#include "platform/drawing/Image.h"
#include "table/cards/RotateCardHighlight.h"

DESCRIBE(ChangeShader)

void ChangeShader::OnStarted() {
  const Ref<RotateCardHighlight> highlight = Get<RotateCardHighlight>();
  if (highlight && cardImage) highlight->m = cardImage->GetMaterial();
}

Sprite ChangeShader::LoadSpriteWithName(const std::string& name) { return Sprite::Load("Card/" + name); }
