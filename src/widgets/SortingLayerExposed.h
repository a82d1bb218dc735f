#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Gives what its object draws a place of its own in the drawing order, whatever lies around it in the tree.
class SortingLayerExposed : public Component {
 public:
  FIELDS(SortingLayerExposed)
  FIELD(int, order) = 0;
  void UpdateOrder(int layer);

 protected:
  void OnCreated() override { UpdateOrder(order); }
};
