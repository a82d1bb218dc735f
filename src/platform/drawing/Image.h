#pragma once
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Sprite.h"

// A picture, or a plain rectangle of its colour when it has no sprite.
class Image : public Graphic {
 public:
  FIELDS(Image, Graphic)
  ENUM(Fill, Stretched, Sliced, Tiled, KeepsAspect)  // Sliced: corners keep their size

  Sprite GetSprite() const { return sprite; }
  void SetSprite(Sprite sprite);
  void SetNativeSize();  // the object takes the sprite's size
  void SetFilledPart(float part);  // 0 to 1 from the left: progress bars

  FIELD(Fill, fill) = Fill::Stretched;
  FIELD(bool, isFlippedX) = false;

 protected:
  void Draw(Renderer& renderer) override;

 private:
  FIELD(Sprite, sprite);
  FIELD(float, filledPart) = 1;
};
