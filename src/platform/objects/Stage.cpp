/*
 * Keeps the roots of the tree and leads components and objects from their start to their end. A
 * component that is switched on waits in `notStarted`, passes through `joining` and is then
 * updated each frame for as long as it is on and has an update. `Destroy` only stops routines and
 * notes what is to go; `DestroyDoomed` later tells the components, takes them out of the lists and
 * lets go of the memory. Calls into components may create, switch or doom others, so the lists are
 * arranged to bear that while they are walked.
 */
#include "platform/objects/Stage.h"

#include <algorithm>

#include "platform/objects/Scheduler.h"

namespace {
std::vector<SceneObject*> sceneRoots, survivingRoots;
// Each entry in the two doomed lists carries a hold of its own, which `DestroyDoomed` drops.
std::vector<SceneObject*> doomedObjects;
std::vector<Component*> doomedComponents;
// May contain null, where a component ended before its turn, and the same component twice.
std::vector<Component*> notStarted;
std::vector<Component*> joining;   // go into `updating` before it is run through
std::vector<Component*> updating;  // in the order in which they were made
}  // namespace

std::vector<SceneObject*>& Stage::Roots(bool surviving) { return surviving ? survivingRoots : sceneRoots; }

void Stage::AddRoot(SceneObject* object, bool survives) { Roots(survives).push_back(object); }

void Stage::RemoveRoot(SceneObject* object) {
  std::erase(sceneRoots, object);
  std::erase(survivingRoots, object);
}

List<Ref<SceneObject>> RootObjects() {
  List<Ref<SceneObject>> roots;
  // The scene's roots come before the long-lived ones, which also sets the order of searches and
  // notices.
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
    // Copied out, because the vector may grow and move its memory during the call.
    Component* const component = notStarted[i];
    // One that was switched off before its start is left out here, and `SwitchedOn` lists it again
    // later.
    if (!component || !component->isOn || component->isStarted) continue;
    // Set before the call, so that being switched on again inside `OnStarted` doesn't lead to a
    // second start.
    component->isStarted = true;
    // Joins without a look at `hasUpdate`; the end of `UpdateComponents` sorts out those without
    // one.
    joining.push_back(component);
    component->Guarded("OnStarted", &Component::OnStarted);
  }
  notStarted.clear();
}

void Stage::UpdateComponents() {
  // First, so that `OnStarted` comes before a component's first `OnUpdate`, in the same frame.
  StartComponents();
  if (!joining.empty()) {
    // A component may have joined twice; the flag lets it in once.
    for (Component* component : joining)
      if (!std::exchange(component->isUpdating, true)) updating.push_back(component);
    joining.clear();
    std::sort(updating.begin(), updating.end(),
              [](Component* a, Component* b) { return a->number < b->number; });
  }
  // Newcomers go to `joining`, so this list doesn't grow under the loop. One that is switched off
  // by an earlier one is passed over.
  for (Component* component : updating)
    if (component->isOn) component->Guarded("OnUpdate", &Component::OnUpdate);
  // Clearing the flag along with the entry lets `SwitchedOn` queue the component again.
  std::erase_if(updating, [](Component* component) {
    component->isUpdating = component->isOn && component->hasUpdate;
    return !component->isUpdating;
  });
}

void Stage::TellAll(Notice notice) {
  for (const Ref<SceneObject>& root : RootObjects()) {
    for (const Ref<Component>& component : root->GetAllBelow<Component>()) {
      // Asked at each one's turn, because those told before it may have switched it off.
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
  // Makes a second call do nothing, so there is one entry and one hold.
  object->isDoomed = true;
  // Routines stop at once for everything below, although the objects themselves stay usable until
  // `DestroyDoomed`.
  object->ForEachBelow([](Component* component) { Scheduler::StopAllOf(*component); });
  object->Hold();
  doomedObjects.push_back(object.Get());
}

// There is no mark for components, so one may be listed twice. Each entry has its own hold, and
// `End` does nothing the second time.
void Destroy(Ref<Component> component) {
  if (!component) return;
  Scheduler::StopAllOf(*component);
  component->Hold();
  doomedComponents.push_back(component.Get());
}

void DestroyChildren(const Ref<SceneObject>& object) {
  // Walks a copy of the list. The children are switched off now but stay in the parent's list, and
  // in its count, until `DestroyDoomed`.
  for (const Ref<SceneObject>& child : object->Children()) {
    child->SetActive(false);
    Destroy(child);
  }
}

bool Stage::HasDoomed() { return !doomedObjects.empty() || !doomedComponents.empty(); }

void Stage::End(Component* component) {
  if (!component->IsThere()) return;
  component->isEnabled = component->isCreated = false;  // so that nothing switches it on again
  // Only a component that was on hears `OnDisabled`, and it does so before `OnDestroyed`. `there`
  // is still true during both calls.
  if (std::exchange(component->isOn, false)) component->Guarded("OnDisabled", &Component::OnDisabled);
  component->Guarded("OnDestroyed", &Component::OnDestroyed);
  component->there = false;
  Scheduler::StopAllOf(*component);  // also what it started when it was told of its end
  std::erase(updating, component);
  std::erase(joining, component);
  // Blanked instead of erased, because `StartComponents` may be walking this list by index and
  // would skip an entry.
  std::replace(notStarted.begin(), notStarted.end(), component, static_cast<Component*>(nullptr));
  if (component->object) std::erase(component->object->components, component);
  // Gives back the hold from `AddComponent`. The one from `Destroy` keeps the memory until its
  // caller is done.
  component->Drop();
}

void Stage::End(SceneObject* object) {
  // An object can be reached twice, by its own entry and through its doomed parent. From here on
  // `MoveTo` also refuses to move it.
  if (std::exchange(object->isEnding, true)) return;
  // All below are switched off before the first of them ends.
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
  // Matches the `Hold` in `SceneObject::New`.
  object->Drop();
}

void Stage::DestroyDoomed() {
  // Whoever is told may doom more, so it goes on until both lists stay empty.
  while (HasDoomed()) {
    // The list is taken away first, so that a `Destroy` during the walk adds to a fresh one.
    for (Component* component : std::exchange(doomedComponents, {})) {
      End(component);
      component->Drop();
    }
    for (SceneObject* object : std::exchange(doomedObjects, {})) {
      // Kept because `End` clears the parent. It is told afterwards, when the child is out of its
      // list.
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
  // Asks anew each round, which also catches roots made while others were ending. Long-lived roots
  // are left alone.
  while (!sceneRoots.empty()) {
    ::Destroy(sceneRoots.back());
    DestroyDoomed();
  }
}

void Stage::DestroyEverything() {
  DestroyScene();
  // The long-lived objects go after the scene, so they are still there while the scene's
  // components hear of their end.
  while (!survivingRoots.empty()) {
    ::Destroy(survivingRoots.back());
    DestroyDoomed();
  }
  Scheduler::StopEverything();
  updating.clear();
  joining.clear();
  notStarted.clear();
}

// ---------------------------------------------------------------- finding

namespace {
void FindActive(const SceneObject& object, const std::string SceneObject::*field, std::string_view wanted,
                bool isFirstEnough, List<Ref<SceneObject>>& found) {
  // An inactive object ends the search below it too, as nothing there can be active. Once a first
  // match is enough and found, the remaining calls return at once.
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

// Takes the first match in drawing order, or an empty reference when no active object has the tag.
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
