#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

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
  FIELDS(ListLayout)
  ENUM(Direction, Vertical, Horizontal)
  FIELD(float, spacing = 0, paddingStart = 0, paddingEnd = 0);
  FIELD(bool, isStretchingAcross) = false;  // children take the list's width (height, when horizontal)
  FIELD(bool, isFitting) = true;            // the object takes the length of its content

 protected:
  void Arrange() override;

 private:
  FIELD(Direction, direction) = Direction::Vertical;
};

// Rows and columns of equal cells, from the top; the columns stand in the middle.
class GridLayout : public Layout {
 public:
  FIELDS(GridLayout)
  FIELD(Vector2, cell){100, 100};
  FIELD(Vector2, spacing);
  FIELD(int, columns) = 1;
  FIELD(bool, isFitting) = true;  // the object takes the height of its rows

 protected:
  void Arrange() override;
};

// Makes its object as large as the text on it needs, plus padding on each side.
class TextFitter : public Layout {
 public:
  FIELDS(TextFitter)
  FIELD(Vector2, padding);
  FIELD(float, maxWidth) = 0;  // 0: keeps the width and fits the height

 protected:
  void Arrange() override;

 private:
  Ref<Text> text;  // this object's own, or the first one below it
};

// Keeps its object's proportions while it covers, or fits into, its parent.
class AspectFitter : public Layout {
 public:
  FIELDS(AspectFitter)
  ENUM(Mode, FitInParent, CoverParent, HeightFromWidth)
  FIELD(float, ratio) = 1;  // width by height

 protected:
  void Arrange() override;

 private:
  FIELD(Mode, mode) = Mode::FitInParent;
};
