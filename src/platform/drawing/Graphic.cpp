/*
 * Reports each new colour or material to the Stage as a changed picture; setting the colour it
 * already has reports nothing.
 */
#include "platform/drawing/Graphic.h"

#include "platform/objects/Stage.h"

DESCRIBE(Graphic)

void Graphic::NeedsDrawing() const { Stage::PictureChanged(); }

void Graphic::SetColor(const Color& to) {
  if (to == color) return;
  color = to;
  NeedsDrawing();
}

void Graphic::SetMaterial(Held<Material> to) {
  material = std::move(to);
  NeedsDrawing();
}

bool Graphic::ContainsPoint(Vector2 local) const { return object->LocalRect().Contains(local); }
