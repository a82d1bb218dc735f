#pragma once
#include <cstdint>
#include <string_view>

#include "platform/base/Enum.h"
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"
#include "platform/drawing/Sprite.h"

// How an image is drawn, with the values that its look reads. Materials are shared; whoever changes one
// for a single card makes its own copy first: `image->SetMaterial(material->Copy())`.
class Material : public Kept {
 public:
  ENUM(Look, Plain, Dissolve, Holo, Poly, Gold, Negative, Foil, Desaturated)

  Look look = Look::Plain;
  float strength = 1;  // of the look: a frame shines more than the picture in it

  static Held<Material> Load(std::string_view name);  // from content/materials.xml; unknown: throws
  Held<Material> Copy() const;

  // "_Fade" (1 shown, 0 gone), "_AnimSpeed", "_AnimDistance"; "_Color" (the glowing edge); "_Rotation"
  // (tilt, x and y from -1 to 1); "_MainTex" (drawn in place of the image's sprite). Others throw.
  void SetFloat(std::string_view name, float value);
  float GetFloat(std::string_view name) const;
  void SetColor(std::string_view name, const Color& value);
  void SetVector(std::string_view name, Vector2 value);
  void SetTexture(std::string_view name, Sprite value);

 private:
  friend class Renderer;
  float& Float(std::string_view name);
  float fade = 1, animSpeed = 0, animDistance = 0;
  Color color;
  Vector2 rotation;
  Sprite mainTex;
};
