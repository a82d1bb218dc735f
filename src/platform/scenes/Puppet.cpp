#include "platform/scenes/Puppet.h"

#include "platform/drawing/Image.h"
#include "platform/scenes/MovieClip.h"

DESCRIBE(Puppet, pictures)

void Puppet::AddParts(const SceneObject& above, bool areMoved) {
  for (const Ref<SceneObject>& part : above.Children()) {
    part->SetAnchors({0, 0}, {1, 1});
    part->SetSizeDelta({});
    part->SetAnchoredPosition({});
    if (const Sprite sprite = Sprite::Load(pictures + "/" + part->name)) {
      const Ref<Image> image = part->GetOrAdd<Image>();
      image->SetSprite(sprite);
      image->isHitByPointer = false;
    }
    if (areMoved) parts.Add({part, part->IsSwitchedOn()});
    AddParts(*part, areMoved && !part->Get<MovieClip>());
  }
}
