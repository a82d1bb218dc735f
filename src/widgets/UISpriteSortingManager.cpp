/*
 * Gives particles, trails and lines below the object their own places in the drawing order,
 * counted up from that of the target canvas. They are gathered, sorted by the number
 * GetHierarchyOrder makes of their place in the tree, and given a Canvas each with the next order.
 * It happens only when called, so a later change in the tree needs another call.
 */
#include "widgets/UISpriteSortingManager.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Line.h"
#include "platform/scenes/Particles.h"

DESCRIBE(UISpriteSortingManager)

void UISpriteSortingManager::UpdateMeshRenderersSorting() {
  if (!targetCanvas) return Log("No target Canvas assigned or found in parent!");
  const auto isMesh = [](const Ref<Graphic>& graphic) {
    const Graphic* const drawn = graphic.Get();
    return dynamic_cast<const Particles*>(drawn) || dynamic_cast<const Trail*>(drawn) ||
           dynamic_cast<const Line*>(drawn);
  };
  List<std::pair<int64_t, Ref<SceneObject>>> meshes;
  for (const Ref<Graphic>& graphic : object->GetAllBelow<Graphic>())
    if (isMesh(graphic)) meshes.Add({GetHierarchyOrder(graphic->object), graphic->object});
  // Numbers can be equal: a first child of a first child has 0, as its parent has. The stable sort
  // then keeps the order in which they were gathered.
  std::stable_sort(meshes.begin(), meshes.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  // A canvas at 10 with an offset of 1 gives the first three meshes 11, 12 and 13.
  int order = targetCanvas->sortingOrder + sortingOrderOffset;
  for (const auto& [place, mesh] : meshes) mesh->GetOrAdd<Canvas>()->SetSortingOrder(order++);
}

// The indices on the way from here down to the object, as the digits of one number.
int64_t UISpriteSortingManager::GetHierarchyOrder(Ref<SceneObject> t) const {
  constexpr uint64_t mostBrothers = 1000;
  uint64_t order = 0, digit = 1;  // beyond six levels the highest are lost
  for (Ref<SceneObject> at = t; at && at != object; at = at->Parent()) {
    // Index 5 below index 2 gives 5 + 2 * 1000 = 2005. An index must stay under 1000, or it runs
    // into the next digit.
    order += digit * uint64_t(at->SiblingIndex());
    // Deep trees overflow this number, which is defined only because it is unsigned.
    digit *= mostBrothers;
  }
  return int64_t(order);
}
