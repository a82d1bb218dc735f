/*
 * Advances a fractional index by the frame's time, wraps it and shows that sprite.
 */
#include "app/SpriteAnimator.h"

#include <cmath>

#include "platform/drawing/Image.h"

DESCRIBE(SpriteAnimator)

void SpriteAnimator::OnUpdate() {
  if (sprites.IsEmpty()) return;
  shown = std::fmod(shown + Clock::FrameTime() * 60 * speed, float(sprites.Count()));
  Get<Image>()->SetSprite(sprites[int(shown)]);
}
