#pragma once
#include <string>
#include <string_view>

#include "platform/objects/SceneObject.h"

// Objects that come and go often, kept for the next time. The pools are "Game", "Main" and "FXPool";
// content/pools.xml says which templates each holds and how many are made ahead. A taken object is as it
// was given back; its components are told `OnTaken`.
//
// What is kept goes with the scene. Those made ahead come one a frame, from the first `Named` of a pool in a
// scene on.
class Pool {
 public:
  static Pool& Named(std::string_view name);  // unknown: throws

  // Absent, with a line in the log, when the pool holds nothing of that name. Without a parent it stays under
  // the pool's root, above the scene's canvas.
  Ref<SceneObject> Take(std::string_view name, Ref<SceneObject> parent = {});
  template <class T>
  Ref<T> Take(std::string_view name, Ref<SceneObject> parent = {}) {
    const Ref<SceneObject> object = Take(name, std::move(parent));
    return object ? object->Get<T>() : Ref<T>();
  }
  // Stops the tweens of the object and of all on it and below it, switches it off and puts it under its own
  // pool. Harmless when it is already back, absent, or from no pool (then it is destroyed).
  static void GiveBack(Ref<SceneObject> object);
  Ref<SceneObject> Root();  // where what is back hangs

 private:
  friend class Pools;
  struct Kind;
  class Member;  // on each object of a pool: which kind it is, and whether it is back
  void MakeOne(Kind& kind);
  std::string name;
  List<Kind*> kinds;
  Ref<SceneObject> root;
};

// All pools together, for the scene loader.
class Pools {
 public:
  static void MakeAhead();  // one object, where some are still missing
  static void Forget();     // content/pools.xml is read anew
};
