#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// A chest with teeth on the first screen's table. It opens when a card comes near and eats what is dropped
// into it; SampleCard tells it.
class HungryBox : public Component {
 public:
  Ref<SceneObject> shut, open;
  Ref<SceneObject> landlord;  // laughs when it has eaten
  void SetOpen(bool isOpen);
  bool IsNear(const Ref<SceneObject>& card) const;
  Co CoEat(Ref<SceneObject> card);
  FIELDS(HungryBox)
};
