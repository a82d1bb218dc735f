#pragma once
#include "platform/base/Fields.h"
#include "platform/base/Geometry.h"
#include "platform/drawing/Material.h"
#include "platform/objects/Component.h"

class Renderer;

// What images and texts have in common: a colour, a material, and whether the pointer can hit them.
class Graphic : public Component {
 public:
  FIELDS(Graphic)
  const Color& GetColor() const { return color; }
  void SetColor(const Color& color);
  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }

  Held<Material> GetMaterial() const { return material; }  // absent: plain
  void SetMaterial(Held<Material> material);

  FIELD(bool, isHitByPointer) = false;  // true: it takes the touch, and what lies beneath gets none
  virtual bool ContainsPoint(Vector2 local) const;  // around the pivot; the rectangle, where not overridden

 protected:
  Graphic() : Component(Role::Graphic) {}
  friend class Renderer;
  virtual void Draw(Renderer& renderer) = 0;  // nothing has to be drawn when the alpha is 0
  void NeedsDrawing() const;                  // call when what is seen has changed

  FIELD(Color, color);
  FIELD(Held<Material>, material);
};
