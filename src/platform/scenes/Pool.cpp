/*
 * Makes objects from templates below a pool's root or a given parent and destroys them when they
 * come back; a pool keeps nothing but that root.
 */
#include "platform/scenes/Pool.h"

#include <map>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

Pool& Pool::Named(std::string_view name) {
  static std::map<std::string, Pool, std::less<>> pools;
  const auto found = pools.find(name);
  Pool& pool = found != pools.end() ? found->second : pools[std::string(name)];
  // The map outlives the scenes, so a known pool may come with a dead root, which is replaced
  // here.
  if (!pool.root) {  // it goes with the scene
    pool.root = SceneObject::New("Pool " + std::string(name));
    pool.root->Add<Canvas>();
  }
  return pool;
}

Ref<SceneObject> Pool::Take(std::string_view name, Ref<SceneObject> parent) {
  // Create would throw `Gone` for an unknown name.
  if (!Template::Exists(name)) {
    Log("there is no template '" + std::string(name) + "' to take from a pool");
    return {};
  }
  const Ref<SceneObject> object = Create(std::string(name), parent ? std::move(parent) : root);
  // An earlier OnTaken may have destroyed a later component.
  for (const Ref<Component>& component : object->GetAllBelow<Component>())
    if (component) component->Guarded("OnTaken", &Component::OnTaken);
  return object;
}

void Pool::GiveBack(Ref<SceneObject> object) {
  if (!object) return;
  object->SetActive(false);
  Destroy(object);
}
