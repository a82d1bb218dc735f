/*
 * Passes the card image's material to the highlight beside it, if both exist, and loads card
 * sprites by name.
 */
#include "cards/ChangeShader.h"

#include "cards/RotateCardHighlight.h"
#include "platform/drawing/Image.h"

DESCRIBE(ChangeShader, cardImage)

void ChangeShader::OnStarted() {
  const Ref<RotateCardHighlight> highlight = Get<RotateCardHighlight>();
  if (highlight && cardImage) highlight->m = cardImage->GetMaterial();
}

Sprite ChangeShader::LoadSpriteWithName(const std::string& name) { return Sprite::Load("Card/" + name); }
