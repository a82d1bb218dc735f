#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// A card that shows Vevozo with an amount of gold: a reward menu sets its text and may let it crumble.
class CardVevozoController : public Component {
 public:
  FIELDS(CardVevozoController)
  FIELD(Ref<Text>, valueText, iconText);
  FIELD(Ref<Image>, cardShadow, cardImage, cardBg);
  void Dissolve();  // spare
};
