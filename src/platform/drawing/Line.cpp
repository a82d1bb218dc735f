#include "platform/drawing/Line.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Clock.h"
#include "platform/drawing/Glow.h"
#include "platform/drawing/Renderer.h"

DESCRIBE(Line)
DESCRIBE(Trail)

namespace {

struct Edge {  // of a ribbon, at one of its points
  Vector3 left, right;
};

// At each bend the ribbon's edges meet on the line that halves the angle.
std::vector<Edge> EdgesOf(const std::vector<Vector3>& points, const std::vector<float>& halfWidths) {
  const auto direction = [&](size_t from) {
    const Vector2 way = points[from + 1].XY() - points[from].XY();
    const float length = way.Length();
    return length > 0 ? way * (1 / length) : Vector2();
  };
  std::vector<Edge> edges;
  for (size_t i = 0; i < points.size(); ++i) {
    const Vector2 in = direction(i > 0 ? i - 1 : 0), out = i + 1 < points.size() ? direction(i) : in;
    Vector2 along = in + out;
    const float length = along.Length();
    const bool isHairpin = length < 0.1f;  // it has no such line
    along = isHairpin ? in : along * (1 / length);
    const float stretch = isHairpin ? 1 : std::min(2 / length, 2.0f);  // a sharp bend would get a spike
    const Vector3 side = Vector3(-along.y, along.x) * (halfWidths[i] * stretch);
    edges.push_back({points[i] + side, points[i] - side});
  }
  return edges;
}

// `from` and `to`: which part of the picture's length. Where the ribbon goes on its ends are no edges.
void DrawPiece(Renderer& renderer, const Edge& a, const Edge& b, Sprite sprite, const Color& color,
               const Material* material, float from, float to) {
  constexpr float seam = 0.001f;
  const float partFrom = std::max(from, seam), partTo = std::min(to, 1 - seam);
  renderer.DrawQuad({a.right, a.left, b.left, b.right}, sprite, color, material,
                    {partFrom, 0, partTo - partFrom, 1});
}

}  // namespace

void Line::SetPoints(List<Vector2> to) {
  points = std::move(to);
  NeedsDrawing();
}

void Line::Draw(Renderer& renderer) {
  if (points.Count() < 2) return;
  const std::vector<Vector3> flat(points.begin(), points.end());
  const std::vector<Edge> edges = EdgesOf(flat, std::vector<float>(flat.size(), width / 2));
  const auto inWorld = [&](const Edge& edge) {
    return Edge{object->LocalToWorld(edge.left), object->LocalToWorld(edge.right)};
  };
  const Vector2 size = sprite.Size();
  const float repeat = size.y > 0 ? size.x * width / size.y : 0;  // as long as the picture at this width
  float used = 0;                                                 // of the picture, from 0 to 1
  for (size_t i = 1; i < edges.size(); ++i) {
    const Edge &a = edges[i - 1], &b = edges[i];
    const float length = (flat[i] - flat[i - 1]).Length(), pictures = repeat > 0 ? length / repeat : 0;
    float done = 0;
    Edge from = a;
    while (pictures - done > 1 - used) {  // the picture ends within this piece
      const float next = done + 1 - used;
      const Edge to{Lerp(a.left, b.left, next / pictures), Lerp(a.right, b.right, next / pictures)};
      DrawPiece(renderer, inWorld(from), inWorld(to), sprite, color, material.Get(), used, 1);
      from = to, done = next, used = 0;
    }
    DrawPiece(renderer, inWorld(from), inWorld(b), sprite, color, material.Get(), used,
              repeat > 0 ? used + pictures - done : 1);
    used += pictures - done;
  }
}

// ---------------------------------------------------------------- trail

void Trail::Clear() {
  points.Clear();
  NeedsDrawing();
}

void Trail::OnEnabled() { Clear(); }

void Trail::OnUpdate() {
  const Vector3 now = object->Position();
  if (points.IsEmpty() || points.Last().world != now)
    points.Add({now, 0});
  else if (points.Count() == 1)
    return;  // at rest, without a track
  for (Point& point : points) point.age += Clock::FrameTime();
  points.Last().age = 0;
  points.RemoveAll([this](const Point& point) { return point.age > seconds; });
  NeedsDrawing();
}

void Trail::Draw(Renderer& renderer) {
  if (points.Count() < 2) return;
  const float half = width / 2 * object->ToWorld().Scale().x;
  const auto left = [this](const Point& point) { return 1 - point.age / seconds; };
  std::vector<Vector3> places;
  std::vector<float> halfWidths, lengths;  // from its end up to each point
  for (const Point& point : points) {
    lengths.push_back(places.empty() ? 0 : lengths.back() + (point.world - places.back()).Length());
    places.push_back(point.world);
    halfWidths.push_back(sprite ? half : half * left(point));
  }
  const std::vector<Edge> edges = EdgesOf(places, halfWidths);
  const Point& newest = points[points.Count() - 2];  // the last one is where the object is now
  for (size_t i = 1; i < edges.size(); ++i) {        // a picture has a tail of its own: it fades as a whole
    const float alpha = color.a * left(sprite ? newest : points[int(i)]);
    const float from = sprite ? lengths[i - 1] / lengths.back() : 0,
                to = sprite ? lengths[i] / lengths.back() : 1;
    DrawPiece(renderer, edges[i - 1], edges[i], sprite, Glowing(color.WithAlpha(alpha), glow), material.Get(),
              from, to);
  }
}
