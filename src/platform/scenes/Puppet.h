#pragma once
#include <string_view>

#include "platform/base/Fields.h"
#include "platform/base/Geometry.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

// A figure of many parts that several clips move by turns: a clip with `puppet` set has its layers in here. A
// part that such a clip doesn't name rests. From one clip to the next the figure passes smoothly, however it
// stood.
//
// Its parts are the objects below it. They are pictures of one sheet that lie over each other, found by their
// names in `pictures`; each turns about its pivot. What plays a clip of its own (a blink) goes on with it.
class Puppet : public Component {
 public:
  FIELDS(Puppet)
  FIELD(Atlas, pictures);  // "Dealer/Skeleton"
  FIELD(Color, color);     // of the light it stands in
  struct Part {
    Ref<SceneObject> object;
    bool isSwitchedOn;  // at rest
  };
  const List<Part>& Parts() const { return parts; }
  Ref<SceneObject> FindPart(std::string_view name) const;  // absent when there is none

 protected:
  void OnCreated() override { AddParts(*object, true); }

 private:
  void AddParts(const SceneObject& above, bool areMoved);
  List<Part> parts;
};
