#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/touch/Pointer.h"

class Text;

// What places or sizes objects by a rule. It happens once a frame where something changed, inner ones first;
// `LayoutNow` brings the object with all below it up to date at once: call it before you measure, and after
// changing a field that stands here as it is.
class Layout : public Component {
 public:
  void Changed();  // the next layout does it anew

 protected:
  virtual void Arrange() = 0;
  void OnEnabled() override { Changed(); }
  void OnChildrenChanged() override { Changed(); }
  void OnChildChanged() override { Changed(); }
  void OnResized() override { Changed(); }

 private:
  friend class Layouts;
  bool isWaiting = false, isArranging = false;
};

// All layout at and below an object, inner ones first.
void LayoutNow(Ref<SceneObject> object);

// Puts its active children one after the other, from the top or from the left, and makes its object as long
// as they need. A child that is anchored to both ends of the list is its background and stays where it is.
// Scales don't count, so that rows can pop in.
class ListLayout : public Layout {
 public:
  ENUM(Direction, Vertical, Horizontal)
  float spacing = 0, paddingStart = 0, paddingEnd = 0;
  bool isStretchingAcross = false;  // children take the list's width (height, when horizontal)
  bool isFitting = true;            // the object takes the length of its content

  FIELDS(ListLayout)

 protected:
  void Arrange() override;

 private:
  Direction direction = Direction::Vertical;
};

// Rows and columns of equal cells, from the top; the columns stand in the middle.
class GridLayout : public Layout {
 public:
  Vector2 cell{100, 100}, spacing;
  int columns = 1;
  bool isFitting = true;  // the object takes the height of its rows

  FIELDS(GridLayout)

 protected:
  void Arrange() override;
};

// Makes its object as large as the text on it needs, plus padding on each side.
class TextFitter : public Layout {
 public:
  Vector2 padding;
  float maxWidth = 0;  // 0: keeps the width and fits the height

  FIELDS(TextFitter)

 protected:
  void Arrange() override;

 private:
  Ref<Text> text;  // this object's own, or the first one below it
};

// Keeps its object's proportions while it covers, or fits into, its parent.
class AspectFitter : public Layout {
 public:
  ENUM(Mode, FitInParent, CoverParent, HeightFromWidth)
  float ratio = 1;  // width by height

  FIELDS(AspectFitter)

 protected:
  void Arrange() override;

 private:
  Mode mode = Mode::FitInParent;
};

// Content larger than its window, moved with the finger; it goes on gliding and springs back at its ends.
// The window is the content's parent: this object, or one below it. What lies in it and handles drags
// itself passes them on with the three drag calls. Switched off, it doesn't scroll.
class ScrollView : public Component, public DragHandler {
 public:
  Ref<SceneObject> content;  // its pivot at the top (left, when horizontal), so that it grows to its end
  bool isHorizontal = false;
  float Position() const;  // 0 at the beginning (top or left), 1 at the end
  void SetPosition(float position);
  void ShowChild(Ref<SceneObject> child);  // scrolls as far as needed
  void ScrollBy(float distance);           // towards the end; stops there

  bool CanBeDragged() const override;  // content that fits doesn't scroll
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  FIELDS(ScrollView)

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
