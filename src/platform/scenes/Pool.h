#pragma once
#include <string>
#include <string_view>

#include "platform/objects/SceneObject.h"

// Where objects that come and go often are taken from and given back to: cards, coins, particles. Making one
// takes a few millionths of a second, so none is used again: what is given back goes as if destroyed, and
// every `Ref` to it says so. The pools, "Game", "Main" and "FXPool", are but the places where their objects
// appear.
class Pool {
 public:
  static Pool& Named(std::string_view name);

  // Made from the template of that name; its components are told `OnTaken` after "created" and "enabled".
  // Absent, with a line in the log, when there is no such template. Without a parent it stays under the
  // pool's root, above the scene's canvas.
  Ref<SceneObject> Take(std::string_view name, Ref<SceneObject> parent = {});
  template <class T>
  Ref<T> Take(std::string_view name, Ref<SceneObject> parent = {}) {
    const Ref<SceneObject> object = Take(name, std::move(parent));
    return object ? object->Get<T>() : Ref<T>();
  }
  // Switches the object off at once; it is gone when this frame's routines have run. Harmless when it is
  // absent or already on its way.
  static void GiveBack(Ref<SceneObject> object);

 private:
  Ref<SceneObject> root;
};
