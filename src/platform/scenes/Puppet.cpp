/*
 * Walks once through all objects below the puppet, stretches each over its parent, gives it its
 * picture and lists those that clips may move.
 */
#include "platform/scenes/Puppet.h"

#include "platform/drawing/Image.h"
#include "platform/scenes/MovieClip.h"

DESCRIBE(Puppet)

void Puppet::AddParts(const SceneObject& above, bool areMoved) {
  for (const Ref<SceneObject>& part : above.Children()) {
    part->SetAnchors({0, 0}, {1, 1});
    part->SetSizeDelta({});
    part->SetAnchoredPosition({});
    if (const Sprite sprite = pictures.Find(part->name)) {
      Ref<Image> image = part->Get<Image>();  // what shines by itself has one with a colour of its own
      if (!image) {
        image = part->Add<Image>();
        image->SetColor(color);
      }
      image->SetSprite(sprite);
    }
    if (areMoved) parts.Add({part, part->IsSwitchedOn()});
    // Below a part with its own MovieClip, objects get pictures but aren't listed, however deep.
    AddParts(*part, areMoved && !part->Get<MovieClip>());
  }
}

Ref<SceneObject> Puppet::FindPart(std::string_view name) const {
  // Of equal names the first listed wins, parents before their children.
  const int index =
      parts.FindIndex([&](const Part& part) { return part.object && part.object->name == name; });
  return index < 0 ? Ref<SceneObject>() : parts[index].object;
}
