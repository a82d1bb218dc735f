#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Line;

// A rope that hangs and swings: a line of points, each pulled down and held at its distance from the next.
// Its first point is fixed; what the last one does is what its two kinds are for. It draws with the `Line` on
// its own object.
class UIRope : public Component {
 public:
  FIELDS(UIRope)
  FIELD(Ref<SceneObject>, attachPoint, keyTransform);
  FIELD(int, segmentCount) = 15;
  FIELD(float, ropeLength = 200, gravity = 1000);
  FIELD(int, constraintIterations) = 5;

  Vector2 WorldToLocal(Ref<SceneObject> rect) const;  // where it is, seen from the rope

 protected:
  virtual bool IsEndPinned() const = 0;
  virtual void EndMoved() {}
  Vector2 End() const { return _pts.Last(); }
  void OnStarted() override;
  void OnUpdate() override;

 private:
  void Swing();
  void HoldTogether();
  void ShowWhatMoved();
  Ref<Line> _line;
  List<Vector2> _pts, _prev;
  float _segLen = 0;
};

// Between its attach point and a key that another component moves.
class UIRopeDrawer : public UIRope {
 public:
  FIELDS(UIRopeDrawer, UIRope)

 protected:
  bool IsEndPinned() const override { return true; }
};

// With a free end, which carries the key.
class UIRopeWithKey : public UIRope {
 public:
  FIELDS(UIRopeWithKey, UIRope)

 protected:
  bool IsEndPinned() const override { return false; }
  void EndMoved() override;
};
