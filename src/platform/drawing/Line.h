#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Sprite.h"

// A line through points in its object's own space: ropes, paths on the map.
class Line : public Graphic {
 public:
  FIELDS(Line, Graphic)
  FIELD(float, width) = 8;
  FIELD(Sprite, sprite);  // repeated along the line; absent: plain colour
  void SetPoints(List<Vector2> points);
  const List<Vector2>& Points() const { return points; }

 protected:
  void Draw(Renderer& renderer) override;

 private:
  List<Vector2> points;
};

// The fading track of a moving object.
class Trail : public Graphic {
 public:
  FIELDS(Trail, Graphic)
  FIELD(float, width = 20, seconds = 0.4f);
  FIELD(Sprite, sprite);   // stretched over the whole track, its right end in front; absent: plain colour
  FIELD(float, glow) = 0;  // 1: only adds light
  void Clear();

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void Draw(Renderer& renderer) override;

 private:
  struct Point {
    Vector3 world;
    float age;
  };
  List<Point> points;
};
