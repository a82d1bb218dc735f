#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// A short text that pops up at a place, rises and fades: a heal, a hit, gold, an action.
class Floater : public Component {
 public:
  FIELDS(Floater)
  ENUM(FloaterIconType, damage, heal, gold, cardAction)

  FIELD(Ref<Text>, floaterText);
  FIELD(Ref<Image>, bg);
  static std::string GetFloaterIcon(FloaterIconType type);
  Co CoDisplay(std::string text, Vector3 position, Color color);
};
