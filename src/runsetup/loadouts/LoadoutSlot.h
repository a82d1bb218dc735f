#pragma once
#include <string>

#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// What the slots of both editors share: a name, and a sign that says what a tap does.
class LoadoutSlot : public Component {
 public:
  FIELDS(LoadoutSlot)
  FIELD(Ref<Image>, icon);
  FIELD(Atlas, menuAtlas);

 protected:
  void ShowEmpty(const Ref<Text>& name, const std::string& term, const std::string& sign);
  void ShowFilled(const Ref<Text>& name, const std::string& text, const std::string& sign, bool isFixed);
};
