#pragma once
#include <array>

#include "platform/base/List.h"
#include "platform/touch/Pointer.h"

class Component;

// One finger, or the mouse: what lies under it, what it has pressed and what it drags. Input moves it; the
// order in which its events come is settled here and nowhere else.
class Finger {
 public:
  static std::array<Finger, 10> all;
  static void ForgetAll();

  void Press(Vector2 at);
  void Move(Vector2 to);
  void Release(Vector2 at, bool isCutOff);
  void CutOff() { Release(position, true); }
  void Look();  // what lies under it now: also once a frame, since things move under a still finger

  bool IsDown() const { return isDown; }
  Vector2 Position() const { return position; }
  Ref<SceneObject> Hit() const { return hit; }

 private:
  struct Listeners {  // the components of one object that heard the beginning of something
    Ref<SceneObject> object;
    List<Ref<Component>> components;
    bool AreOff() const { return object && !object->IsActive(); }
  };
  template <class Handler>
  static Listeners Of(const Ref<SceneObject>& object);
  template <class Handler>
  static Listeners Nearest(Ref<SceneObject> from);
  template <class Handler>
  static void Tell(const Listeners& listeners, void (Handler::*call)(const PointerEvent&),
                   const PointerEvent& event, bool isEnding);

  PointerEvent Now() const;
  void Hover();
  void BeginDrag();
  void EndPress(bool isCutOff);
  Ref<SceneObject> Clicked() const;  // what a finger that is lifted now has tapped, if anything

  Vector2 position, pressPosition, delta;
  bool isDown = false, isDragging = false;
  bool isSeen = false;    // over the screen: a finger only while it is down, the mouse always
  bool hasMouse = false;  // it moved without being down
  Ref<SceneObject> hit, pressed;
  List<Ref<SceneObject>> entered;  // from the one hit upwards
  Listeners up, click, drag;
};
