/*
 * Flattens the tree of scene objects into one list of graphics, each with the order, alpha and
 * clip that the objects above it decide. `Collect` walks it depth first and hands `above` down by
 * value, so what one branch changes doesn't reach its siblings. The list stays in `all` and is
 * rebuilt only when the stage's count of changes has moved, so a reference returned earlier shows
 * the new contents after a later call.
 */
#include "platform/drawing/Seen.h"

#include <algorithm>

#include "platform/drawing/Canvas.h"
#include "platform/drawing/Graphic.h"
#include "platform/objects/Stage.h"

namespace {

std::vector<Seen> all;
int64_t collectedAt = -1;  // by the stage's count of changes

// The upright box around the four corners: a turned rectangle gets a clip larger than itself.
Rect BoundsInWorld(const SceneObject& object, const Rect& local) {
  Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const float x : {local.x, local.Right()})
    for (const float y : {local.y, local.Top()}) {
      const Vector3 corner = object.LocalToWorld({x, y});
      low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
      high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Collect(const SceneObject& object, Seen above) {
  if (!object.IsActive()) return;
  const size_t first = all.size();
  for (Component* component : object.Components()) {
    if (!component->IsEnabled()) continue;
    switch (component->role) {
      case Component::Role::Other:
        break;
      case Component::Role::Graphic:
        above.graphic = static_cast<Graphic*>(component);
        all.push_back(above);
        break;
      case Component::Role::CanvasGroup: {
        const auto* group = static_cast<CanvasGroup*>(component);
        above.alpha = (group->ignoresParents ? 1 : above.alpha) * group->Alpha();
        break;
      }
      case Component::Role::RectMask: {
        const auto* mask = static_cast<RectMask*>(component);
        const Rect r = object.LocalRect();
        above.clip = above.clip.Common(BoundsInWorld(
            object, {r.x + mask->left, r.y + mask->bottom, std::max(0.0f, r.width - mask->left - mask->right),
                     std::max(0.0f, r.height - mask->bottom - mask->top)}));
        break;
      }
      case Component::Role::Canvas: {
        const auto* canvas = static_cast<Canvas*>(component);
        if (canvas->hasOwnOrder || !object.Parent()) above.order = canvas->sortingOrder;
        break;
      }
    }
  }
  // A group or mask may come after a graphic among the components, so the entries are rewritten
  // with the final `above`. This must precede the children, whose entries would be overwritten
  // too.
  for (size_t i = first; i < all.size(); ++i) {  // the object's own graphics obey its own groups too
    Graphic* const graphic = all[i].graphic;
    all[i] = above;
    all[i].graphic = graphic;
  }
  for (const SceneObject* child : object.ChildList()) Collect(*child, above);
}

}  // namespace

const std::vector<Seen>& WhatIsSeen() {
  if (collectedAt == Stage::ChangeCount()) return all;
  collectedAt = Stage::ChangeCount();
  all.clear();
  for (const Ref<SceneObject>& root : RootObjects()) Collect(*root, {nullptr, 0, 1, Seen::noClip});
  // Stable, so that graphics of equal order keep the tree's order, parents before children.
  std::stable_sort(all.begin(), all.end(), [](const Seen& a, const Seen& b) { return a.order < b.order; });
  return all;
}
