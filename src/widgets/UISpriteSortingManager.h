#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Canvas;

// Lifts all particles, trails and lines at and below its object to places of their own in the drawing order,
// above a canvas; among themselves they stay as they lie in the tree. It does so again whenever its
// object's children change. Spare.
class UISpriteSortingManager : public Component {
 public:
  FIELDS(UISpriteSortingManager)
  FIELD(Ref<Canvas>, targetCanvas);
  FIELD(int, sortingOrderOffset) = 10;
  FIELD(std::string, sortingLayerName) = "Default";  // spare: the only one that there is

  void UpdateMeshRenderersSorting();
  int64_t GetHierarchyOrder(Ref<SceneObject> t) const;

 protected:
  void OnCreated() override { UpdateMeshRenderersSorting(); }
  void OnChildrenChanged() override { UpdateMeshRenderersSorting(); }
};
