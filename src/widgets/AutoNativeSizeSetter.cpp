/*
 * Compares the image's sprite with the last one at each update; the sprite present at creation
 * leaves the size alone.
 */
#include "widgets/AutoNativeSizeSetter.h"

#include "platform/drawing/Image.h"

DESCRIBE(AutoNativeSizeSetter)

void AutoNativeSizeSetter::OnCreated() {
  imageComponent = Get<Image>();
  if (imageComponent) lastSprite = imageComponent->GetSprite();
}

void AutoNativeSizeSetter::OnUpdate() {
  if (!imageComponent || imageComponent->GetSprite() == lastSprite) return;
  lastSprite = imageComponent->GetSprite();
  imageComponent->SetNativeSize();
}
