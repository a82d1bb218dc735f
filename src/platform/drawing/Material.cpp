/*
 * Keeps the materials of content/materials.xml by name and changes their values under the names
 * that callers use. Load hands out the shared object itself, so a change made through it shows
 * wherever that material is used, unless the caller took a Copy first. A changed value is reported
 * to the Stage, an equal one is not.
 */
#include "platform/drawing/Material.h"

#include <map>
#include <pugixml.hpp>
#include <stdexcept>

#include "platform/base/Files.h"
#include "platform/base/PlainText.h"
#include "platform/objects/Stage.h"

namespace {

[[noreturn]] void ThrowUnknown(std::string_view name) {
  throw std::invalid_argument("a material has no '" + std::string(name) + "'");
}

void Set(auto& value, const auto& to) {
  if (value == to) return;
  value = to;
  Stage::PictureChanged();
}

}  // namespace

Held<Material> Material::Load(std::string_view name) {
  // Read at the first call and kept until the process ends. If reading throws, the static stays
  // unset and the next call reads the file again.
  static const auto& all = *new std::map<std::string, Held<Material>, std::less<>>([] {
    std::map<std::string, Held<Material>, std::less<>> read;
    const std::string text = Assets::Read("materials.xml");
    pugi::xml_document document;
    if (const auto result = document.load_buffer(text.data(), text.size()); !result)
      throw std::runtime_error(std::string("content/materials.xml is no XML: ") + result.description());
    for (const pugi::xml_node node : document.document_element().children("material")) {
      const Held<Material> material = ::New<Material>();
      const char* const look = node.attribute("look").as_string("Plain");
      if (!ParseEnum(look, material->look))
        throw std::runtime_error("content/materials.xml: there is no look '" + std::string(look) + "'");
      material->strength = ReadNumber(node.attribute("strength").value(), 1);
      material->animSpeed = ReadNumber(node.attribute("animSpeed").value(), 0);
      material->animDistance = ReadNumber(node.attribute("animDistance").value(), 0);
      if (const pugi::xml_attribute color = node.attribute("color"))
        material->color = Color::FromHex(color.value());
      // Of two materials with the same name the first stays, since emplace doesn't replace.
      read.emplace(node.attribute("name").value(), material);
    }
    return read;
  }());
  const auto found = all.find(name);
  if (found == all.end())
    throw std::invalid_argument("content/materials.xml has no material '" + std::string(name) + "'");
  return found->second;
}

// Takes over the current values, the private ones included, not those from the file.
Held<Material> Material::Copy() const { return ::New<Material>(*this); }

// The one list of names for both SetFloat and GetFloat; a new number has to be added here.
float& Material::Float(std::string_view name) {
  if (name == "_Fade") return fade;
  if (name == "_AnimSpeed") return animSpeed;
  if (name == "_AnimDistance") return animDistance;
  ThrowUnknown(name);
}

void Material::SetFloat(std::string_view name, float value) { Set(Float(name), value); }
// The cast lets both share Float, which only picks a field and changes nothing.
float Material::GetFloat(std::string_view name) const { return const_cast<Material*>(this)->Float(name); }

void Material::SetColor(std::string_view name, const Color& value) {
  if (name != "_Color") ThrowUnknown(name);
  Set(color, value);
}

void Material::SetVector(std::string_view name, Vector2 value) {
  if (name != "_Rotation") ThrowUnknown(name);
  Set(rotation, value);
}

void Material::SetTexture(std::string_view name, Sprite value) {
  if (name != "_MainTex") ThrowUnknown(name);
  Set(mainTex, value);
}
