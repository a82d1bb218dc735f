#pragma once
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"
#include "platform/objects/SceneObject.h"

// What a finger or the mouse does. A component hears a kind of event by deriving from its handler:
//
//   class Card : public Component, public PointerDownHandler, public DragHandler { ... };
//
// Each event goes to the nearest object, from the one hit upwards, that handles its kind, and there to
// every component that does. Enter and leave go to all ancestors.
//
// Whoever heard a beginning also hears its end, switched off or not, as long as it exists: enter and leave,
// down and up, the begin and the end of a drag. `isCutOff` marks an end that the player didn't mean.

struct PointerEvent {
  Vector2 position;       // on the screen, in canvas units from its middle: see Screen.h
  Vector2 pressPosition;  // where it went down
  Vector2 delta;          // since the last event
  Vector3 world;          // the point on the canvas's plane
  Ref<SceneObject> hit;   // the topmost object under the pointer; absent over nothing
  Ref<SceneObject> dragged;
  int finger = 0;         // 0 for the mouse and the first finger
  bool isCutOff = false;  // the system took the touch away (a call, a gesture, the app in the background),
                          // or the object was switched off under the finger
};

struct PointerEnterHandler {
  virtual void OnPointerEnter(const PointerEvent& event) = 0;
  virtual ~PointerEnterHandler() = default;
};
struct PointerExitHandler {
  virtual void OnPointerExit(const PointerEvent& event) = 0;
  virtual ~PointerExitHandler() = default;
};
struct PointerDownHandler {
  virtual void OnPointerDown(const PointerEvent& event) = 0;
  virtual ~PointerDownHandler() = default;
};
struct PointerUpHandler {  // goes to the object that was pressed
  virtual void OnPointerUp(const PointerEvent& event) = 0;
  virtual ~PointerUpHandler() = default;
};
struct PointerClickHandler {  // down and up on the same object, without a drag of another one between
  virtual void OnPointerClick(const PointerEvent& event) = 0;
  virtual ~PointerClickHandler() = default;
};
struct DragHandler {
  static constexpr float threshold = 10;  // canvas units the pointer travels before a drag begins
  // Asked when the finger goes down: false leaves the drag to the next object above.
  virtual bool CanBeDragged() const { return true; }
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent&) {}
  virtual ~DragHandler() = default;
};

class Pointer {
 public:
  static Vector2 Position();  // of the first finger or the mouse, where it was last seen
  static bool IsDown();       // some finger is on the screen
  static Ref<SceneObject> Hovered();
  static Ref<SceneObject> HitAt(Vector2 screenPosition);  // the topmost object that can be hit there
  // Whether the object lay there a quarter of a second ago, in front and all but still. Nobody answers sooner
  // to what he sees: a finger that comes down on anything else was meant for what lay there before.
  static bool WasHitAt(Vector2 screenPosition, const SceneObject& object);
  // The point of the object's own plane that is seen there, also when the object is tilted; false when it is
  // seen from its edge.
  static bool ToLocal(const SceneObject& object, Vector2 screenPosition, Vector2& local);

  // ---- the loop's side
  static void Remember();  // what could be hit until now: at the beginning of each frame
  static void Forget();    // another game, another clock
};
