#pragma once
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/objects/Component.h"

class Graphic;

// Keeps all scene objects: tells components their moments, destroys what is doomed, and knows what is seen
// in which order. The loop calls it; the game uses SceneObject, Component and Scenes instead.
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
    isPictureOld = isSeenOld = true;
    ++changes;
  }
  static int64_t ChangeCount() { return changes; }  // grows with every change
  static bool IsPictureOld() { return isPictureOld; }
  static void PictureDrawn() { isPictureOld = false; }

  // What is seen, from the back to the front, with what groups, masks and canvases above it decide.
  struct Seen {
    Graphic* graphic;
    int order;
    float alpha;
    Rect clip;  // in the world; `noClip` when nothing masks it
    bool isHitByPointer;
  };
  static constexpr Rect noClip{-1e9f, -1e9f, 2e9f, 2e9f};
  static const std::vector<Seen>& WhatIsSeen();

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
  static void Collect(const SceneObject& object, Seen above);
  static void SwitchedOn(Component* component);

  static std::vector<SceneObject*>& Roots(bool surviving);
  static inline bool isPictureOld = true, isSeenOld = true;
  static inline int64_t changes = 0;
};
