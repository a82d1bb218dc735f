#include "platform/objects/Stage.h"

#include <algorithm>

#include "platform/drawing/Canvas.h"
#include "platform/drawing/Graphic.h"
#include "platform/objects/Scheduler.h"

namespace {
std::vector<SceneObject*> sceneRoots, survivingRoots;
std::vector<SceneObject*> doomedObjects;
std::vector<Component*> doomedComponents;
std::vector<Component*> notStarted;
std::vector<Component*> joining;   // will be updated from the next frame on
std::vector<Component*> updating;  // in the order in which they were made
std::vector<Stage::Seen> seen;
}  // namespace

std::vector<SceneObject*>& Stage::Roots(bool surviving) { return surviving ? survivingRoots : sceneRoots; }

void Stage::AddRoot(SceneObject* object, bool survives) { Roots(survives).push_back(object); }

void Stage::RemoveRoot(SceneObject* object) {
  std::erase(sceneRoots, object);
  std::erase(survivingRoots, object);
}

List<Ref<SceneObject>> RootObjects() {
  List<Ref<SceneObject>> roots;
  for (const auto* list : {&sceneRoots, &survivingRoots})
    for (SceneObject* root : *list) roots.Add(root);
  return roots;
}

// ---------------------------------------------------------------- moments

void Stage::SwitchedOn(Component* component) {
  if (!component->isStarted)
    notStarted.push_back(component);
  else if (component->hasUpdate && !component->isUpdating)
    joining.push_back(component);
}

void Stage::StartComponents() {
  // By index: starting one may create others, which are started too.
  for (size_t i = 0; i < notStarted.size(); ++i) {
    Component* const component = notStarted[i];
    if (!component || !component->isOn || component->isStarted) continue;
    component->isStarted = true;
    joining.push_back(component);
    component->Guarded("OnStarted", &Component::OnStarted);
  }
  notStarted.clear();
}

void Stage::UpdateComponents() {
  StartComponents();
  if (!joining.empty()) {
    for (Component* component : joining)
      if (!std::exchange(component->isUpdating, true)) updating.push_back(component);
    joining.clear();
    std::sort(updating.begin(), updating.end(),
              [](Component* a, Component* b) { return a->number < b->number; });
  }
  for (Component* component : updating)
    if (component->isOn) component->Guarded("OnUpdate", &Component::OnUpdate);
  std::erase_if(updating, [](Component* component) {
    component->isUpdating = component->isOn && component->hasUpdate;
    return !component->isUpdating;
  });
}

void Stage::TellAll(Notice notice) {
  for (const Ref<SceneObject>& root : RootObjects()) {
    for (const Ref<Component>& component : root->GetAllBelow<Component>()) {
      if (!component || !component->isOn) continue;
      switch (notice) {
        case Notice::Paused:
          component->Guarded("OnPaused", &Component::OnPaused);
          break;
        case Notice::Resumed:
          component->Guarded("OnResumed", &Component::OnResumed);
          break;
        case Notice::Quitting:
          component->Guarded("OnQuitting", &Component::OnQuitting);
          break;
      }
    }
  }
}

// ---------------------------------------------------------------- destroying

void Destroy(Ref<SceneObject> object) {
  if (!object || object->isDoomed) return;
  object->isDoomed = true;
  object->ForEachBelow([](Component* component) { Scheduler::StopAllOf(*component); });
  object->Hold();
  doomedObjects.push_back(object.Get());
}

void Destroy(Ref<Component> component) {
  if (!component) return;
  Scheduler::StopAllOf(*component);
  component->Hold();
  doomedComponents.push_back(component.Get());
}

void DestroyChildren(const Ref<SceneObject>& object) {
  for (const Ref<SceneObject>& child : object->Children()) {
    child->SetActive(false);
    Destroy(child);
  }
}

bool Stage::HasDoomed() { return !doomedObjects.empty() || !doomedComponents.empty(); }

void Stage::End(Component* component) {
  if (!component->IsThere()) return;
  component->isEnabled = component->isCreated = false;  // so that nothing switches it on again
  if (std::exchange(component->isOn, false)) component->Guarded("OnDisabled", &Component::OnDisabled);
  component->Guarded("OnDestroyed", &Component::OnDestroyed);
  component->there = false;
  Scheduler::StopAllOf(*component);  // also what it started when it was told of its end
  std::erase(updating, component);
  std::erase(joining, component);
  std::replace(notStarted.begin(), notStarted.end(), component, static_cast<Component*>(nullptr));
  if (component->object) std::erase(component->object->components, component);
  component->Drop();
}

void Stage::End(SceneObject* object) {
  if (std::exchange(object->isEnding, true)) return;
  object->SetActive(false);
  while (true) {  // whoever is told of its end may still add to it
    if (!object->components.empty())
      End(object->components.front());
    else if (!object->children.empty())
      End(object->children.front());
    else
      break;
  }
  object->there = false;
  if (object->parent)
    std::erase(object->parent->children, object);
  else
    RemoveRoot(object);
  object->parent = nullptr;
  object->Drop();
}

void Stage::DestroyDoomed() {
  while (HasDoomed()) {
    for (Component* component : std::exchange(doomedComponents, {})) {
      End(component);
      component->Drop();
    }
    for (SceneObject* object : std::exchange(doomedObjects, {})) {
      const Ref<SceneObject> parent = object->parent;
      End(object);
      if (parent) parent->TellChildrenChanged();
      object->Drop();
    }
    PictureChanged();
  }
}

void Stage::DestroyScene() {
  DestroyDoomed();
  // All are off before the first one goes, so that none is told of another's end.
  for (SceneObject* root : std::vector(sceneRoots)) root->SetActive(false);
  while (!sceneRoots.empty()) {
    ::Destroy(sceneRoots.back());
    DestroyDoomed();
  }
}

void Stage::DestroyEverything() {
  DestroyScene();
  while (!survivingRoots.empty()) {
    ::Destroy(survivingRoots.back());
    DestroyDoomed();
  }
  Scheduler::StopEverything();
  updating.clear();
  joining.clear();
  notStarted.clear();
  seen.clear();
}

// ---------------------------------------------------------------- what is seen

namespace {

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

}  // namespace

void Stage::Collect(const SceneObject& object, Seen above) {
  if (!object.isActiveInTree) return;
  const size_t first = seen.size();
  for (Component* component : object.components) {
    if (!component->isEnabled) continue;
    switch (component->role) {
      case Component::Role::Other:
      case Component::Role::Layout:
        break;
      case Component::Role::Graphic:
        above.graphic = static_cast<Graphic*>(component);
        seen.push_back(above);
        break;
      case Component::Role::CanvasGroup: {
        const auto* group = static_cast<CanvasGroup*>(component);
        above.alpha = (group->ignoresParents ? 1 : above.alpha) * group->Alpha();
        above.isHitByPointer = (group->ignoresParents || above.isHitByPointer) && group->isHitByPointer;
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
        if (canvas->hasOwnOrder || !object.parent) above.order = canvas->sortingOrder;
        break;
      }
    }
  }
  for (size_t i = first; i < seen.size(); ++i) {  // the object's own graphics obey its own groups too
    Graphic* const graphic = seen[i].graphic;
    seen[i] = above;
    seen[i].graphic = graphic;
    seen[i].isHitByPointer = above.isHitByPointer && graphic->isHitByPointer;
  }
  for (const SceneObject* child : object.children) Collect(*child, above);
}

const std::vector<Stage::Seen>& Stage::WhatIsSeen() {
  if (!isSeenOld) return seen;
  isSeenOld = false;
  seen.clear();
  for (const auto* list : {&sceneRoots, &survivingRoots})
    for (const SceneObject* root : *list) Collect(*root, {nullptr, 0, 1, noClip, true});
  std::stable_sort(seen.begin(), seen.end(), [](const Seen& a, const Seen& b) { return a.order < b.order; });
  return seen;
}

// ---------------------------------------------------------------- finding

namespace {
void FindActive(const SceneObject& object, const std::string SceneObject::*field, std::string_view wanted,
                bool isFirstEnough, List<Ref<SceneObject>>& found) {
  if (!object.IsActive() || (isFirstEnough && !found.IsEmpty())) return;
  if (object.*field == wanted) found.Add(const_cast<SceneObject*>(&object));
  for (int i = 0; i < object.ChildCount(); ++i)
    FindActive(*object.Child(i), field, wanted, isFirstEnough, found);
}
List<Ref<SceneObject>> FindActive(const std::string SceneObject::*field, std::string_view wanted,
                                  bool isFirstEnough) {
  List<Ref<SceneObject>> found;
  for (const auto& root : RootObjects()) FindActive(*root, field, wanted, isFirstEnough, found);
  return found;
}
}  // namespace

Ref<SceneObject> FindByTag(std::string_view tag) {
  const auto found = FindActive(&SceneObject::tag, tag, true);
  return found.IsEmpty() ? Ref<SceneObject>() : found.First();
}
List<Ref<SceneObject>> FindAllByTag(std::string_view tag) {
  return FindActive(&SceneObject::tag, tag, false);
}
Ref<SceneObject> FindByName(std::string_view name) {
  const auto found = FindActive(&SceneObject::name, name, true);
  return found.IsEmpty() ? Ref<SceneObject>() : found.First();
}
