#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// Gives its object the size of its picture whenever that picture changes. Spare.
class AutoNativeSizeSetter : public Component {
 public:
  Ref<Image> imageComponent;
  Sprite lastSprite;
  FIELDS(AutoNativeSizeSetter)

 protected:
  void OnCreated() override;
  void OnUpdate() override;
};
