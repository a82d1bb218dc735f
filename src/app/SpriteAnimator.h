#pragma once
#include "platform/base/Clock.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

// Shows pictures on its object's image one after the other, over and over: the coin that turns while the game
// loads. At speed 1 they are sixty a second, as in a clip; at 0 the last one stays.
class SpriteAnimator : public Component {
 public:
  FIELDS(SpriteAnimator)
  FIELD(List<Sprite>, sprites);
  FIELD(float, speed) = 0;

 protected:
  void OnUpdate() override;

 private:
  float shown = 0;  // which one, with the part of its time that has passed
};
