#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

// Content larger than its window, moved with the finger; it goes on gliding and springs back at its ends.
// The window is the content's parent: this object, or one below it. What lies in it and handles drags
// itself passes them on with the three drag calls. Switched off, it doesn't scroll.
class ScrollView : public Component, public DragHandler {
 public:
  FIELDS(ScrollView)
  // its pivot at the top (left, when horizontal), so that it grows to its end
  FIELD(Ref<SceneObject>, content);
  FIELD(bool, isHorizontal) = false;
  float Position() const;  // 0 at the beginning (top or left), 1 at the end
  void SetPosition(float position);
  void ShowChild(Ref<SceneObject> child);  // scrolls as far as needed
  void ScrollBy(float distance);           // towards the end; stops there

  bool CanBeDragged() const override;  // content that fits doesn't scroll
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  friend class Finger;
  bool Catch();  // a finger came down on it; true when that stopped it: then the finger holds it at once

  const SceneObject& Window() const { return *content->Parent(); }
  float Along(Vector2 point) const { return isHorizontal ? -point.x : point.y; }
  float Hidden() const;  // how much longer the content is than the window
  float Offset() const;  // how far it has been scrolled: 0 to `Hidden`, beyond while it springs
  float Beyond() const;  // how far it is past one of its ends
  void SetOffset(float offset);
  float FingerAt(Vector2 screenPosition) const;
  float Stretched(float offset) const;    // beyond its ends the content follows ever more slowly
  float Unstretched(float offset) const;  // where the finger is for that offset

  struct Sample {
    int64_t time;
    float offset;
  };
  List<Sample> recent;  // of the last moment of a drag: how fast it goes on
  float speed = 0;      // canvas units a second, towards the end
  float grabbed = 0;    // the offset less the finger's place
  int heldBy = -1;      // the finger that drags it
};
