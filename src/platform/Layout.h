#pragma once
#include "platform/Component.h"
#include "platform/Event.h"
#include "platform/Fields.h"
#include "platform/Pointer.h"

// Puts its active children one after the other, and makes its object as long as they need. Layout happens
// once a frame where something changed; `LayoutNow` brings it up to date at once.
class ListLayout : public Component {
 public:
  ENUM(Direction, Vertical, Horizontal)
  float spacing = 0, paddingStart = 0, paddingEnd = 0;
  bool isStretchingAcross = false;  // children take the list's width (height, when horizontal)
  bool isFitting = true;            // the object takes the length of its content
  void LayoutNow();

  FIELDS(ListLayout)

 protected:
  friend class Stage;
  void OnEnabled() override;
  void OnChildrenChanged() override;
  void OnResized() override;

 private:
  Direction direction = Direction::Vertical;
};

// Rows and columns of equal cells.
class GridLayout : public Component {
 public:
  Vector2 cell{100, 100}, spacing;
  int columns = 1;
  bool isFitting = true;
  void LayoutNow();

  FIELDS(GridLayout)

 protected:
  friend class Stage;
  void OnEnabled() override;
  void OnChildrenChanged() override;
};

// Makes its object as large as the text on it needs, plus padding.
class TextFitter : public Component {
 public:
  Vector2 padding;
  float maxWidth = 0;  // 0: keeps the width and fits the height
  void LayoutNow();

  FIELDS(TextFitter)

 protected:
  friend class Stage;
  void OnEnabled() override;
};

// Keeps its object's proportions while it covers, or fits into, its parent.
class AspectFitter : public Component {
 public:
  ENUM(Mode, FitInParent, CoverParent, HeightFromWidth)
  float ratio = 1;  // width by height
  void LayoutNow();

  FIELDS(AspectFitter)

 protected:
  friend class Stage;
  void OnEnabled() override;
  void OnResized() override;

 private:
  Mode mode = Mode::FitInParent;
};

// All layout below an object, inner lists first.
void LayoutNow(Ref<SceneObject> object);

// Content larger than its window, moved with the finger; it goes on gliding and springs back at its ends.
class ScrollView : public Component, public DragHandler, public PointerDownHandler {
 public:
  Ref<SceneObject> content;
  bool isHorizontal = false;
  float Position() const;  // 0 at the beginning (top or left), 1 at the end
  void SetPosition(float position);
  void ShowChild(Ref<SceneObject> child);  // scrolls as far as needed

  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  FIELDS(ScrollView)

 protected:
  void OnUpdate() override;

 private:
  float Hidden() const;  // how much longer the content is than the window
  float Offset() const;
  void SetOffset(float offset);
  float speed = 0;
  bool isHeld = false;
};
