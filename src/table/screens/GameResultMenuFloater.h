#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Canvas;

// "New record!": it unfolds over everything for five seconds, then it is gone.
class GameResultMenuFloater : public Component {
 public:
  FIELDS(GameResultMenuFloater)
  FIELD(Ref<Canvas>, canvas);
  FIELD(Ref<SceneObject>, logo, banner, ornaL, ornaR, ornaTopL, ornaTopR, ornaBottomL, ornaBottomR, shine);

  void Setup();
  Co CoDisplayFloater();

 private:
  struct Part {
    Ref<SceneObject> object;
    Vector3 scale;  // when it has unfolded
    Vector2 way;    // that it makes meanwhile
    float seconds;
  };
  void Unfold(int from, int count) const;
  void Fold(int from, int count) const;
  List<Part> parts;  // in the order in which they come
};
