#pragma once
#include <vector>

#include "platform/objects/Component.h"

// Keeps all scene objects: tells components their moments, and destroys what is doomed. The loop calls it;
// the game uses SceneObject, Component and Scenes instead.
class Stage {
 public:
  static void UpdateComponents();  // those to be started first
  static void StartComponents();   // before drawing, for what came since
  static void DestroyDoomed();
  static bool HasDoomed();
  static void DestroyScene();  // all but the long-lived objects, at once
  static void DestroyEverything();
  enum class Notice { Paused, Resumed, Quitting };
  static void TellAll(Notice notice);

  // Anything that changes what is seen says so; a frame in which nothing did is not drawn.
  static void PictureChanged() {
    isPictureOld = true;
    ++changes;
  }
  static int64_t ChangeCount() { return changes; }  // grows with every change
  static bool IsPictureOld() { return isPictureOld; }
  static void PictureDrawn() { isPictureOld = false; }

 private:
  friend class SceneObject;
  friend class Component;
  friend class ContentPlan;
  friend List<Ref<SceneObject>> RootObjects();
  friend void Destroy(Ref<SceneObject> object);
  friend void Destroy(Ref<Component> component);
  static void AddRoot(SceneObject* object, bool survives);
  static void RemoveRoot(SceneObject* object);
  static void End(SceneObject* object);
  static void End(Component* component);
  static void SwitchedOn(Component* component);

  static std::vector<SceneObject*>& Roots(bool surviving);
  static inline bool isPictureOld = true;
  static inline int64_t changes = 0;
};
