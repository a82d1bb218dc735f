#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// Lets the light of the `RotateCardHighlight` beside it wander over another picture of the card. Spare.
class ChangeShader : public Component {
 public:
  FIELDS(ChangeShader)
  FIELD(Ref<Image>, cardImage);
  static Sprite LoadSpriteWithName(const std::string& name);  // spare: of the cards

 protected:
  void OnStarted() override;
};
