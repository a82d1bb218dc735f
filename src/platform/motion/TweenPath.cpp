/*
 * Moves objects where a fixed start and end value won't do: onto a place that may itself move, by
 * an amount added to other movements, or along a curve through points. The outer function of each
 * custom tween runs when the delay is over and returns the step, which then gets the eased part
 * and keeps what it needs between calls.
 */
#include "platform/motion/Tween.h"

Held<Tween> TweenOnto(Ref<SceneObject> object, Ref<SceneObject> place, float seconds) {
  return Tween::Custom(object, seconds, [object, place]() -> Tween::Step {
    return [object, place, from = object->Position()](float part) {
      if (place) object->SetPosition(Lerp(from, place->Position(), part));
    };
  });
}

Held<Tween> TweenLocalMoveBy(Ref<SceneObject> object, Vector3 by, float seconds) {
  return Tween::Custom(object, seconds, [object, by]() -> Tween::Step {
    return [object, by, done = Vector3()](float part) mutable {
      const Vector3 next = by * part;
      // Only the difference to the last step is added, so that other movements of the object
      // survive. With `by.x` = 10, going from part 0.3 to 0.5 adds 2; a part that falls takes some
      // back.
      object->SetLocalPosition(object->LocalPosition() + (next - done));
      done = next;
    };
  });
}

namespace {

// The way through all points as a chain of short lines, so that it is travelled at an even speed.
struct Path {
  std::vector<Vector3> places;
  std::vector<float> lengths;  // up to each place

  void Add(const Vector3& place) {
    lengths.push_back(places.empty() ? 0 : lengths.back() + (place - places.back()).Length());
    places.push_back(place);
  }

  explicit Path(const List<Vector3>& points) {
    // Past either end the end point is repeated, so the first and last stretch have neighbours
    // too.
    const auto point = [&](int i) { return points[Clamp(i, 0, points.Count() - 1)]; };
    Add(points.First());
    for (int i = 0; i + 1 < points.Count(); ++i) {
      const Vector3 before = point(i - 1), a = point(i), b = point(i + 1), after = point(i + 2);
      constexpr int lines = 16;
      for (int k = 1; k <= lines; ++k) {
        const float t = float(k) / lines, t2 = t * t, t3 = t2 * t;
        // A Catmull-Rom curve from `a` to `b`; the last line takes `b` itself, so that rounding
        // can't miss a given point.
        Add(k == lines ? b
                       : (before * (-t3 + 2 * t2 - t) + a * (3 * t3 - 5 * t2 + 2) +
                          b * (-3 * t3 + 4 * t2 + t) + after * (t3 - t2)) *
                             0.5f);
      }
    }
  }

  Vector3 At(float part) const {  // beyond its ends: straight on
    if (part == 1 || lengths.back() == 0) return places.back();
    const float way = part * lengths.back();
    size_t next = size_t(std::lower_bound(lengths.begin(), lengths.end(), way) - lengths.begin());
    // From 1 on there is always a place before. The loops then leave stretches without length,
    // which equal points cause, as `step` divides below. With lengths 0, 2, 5 and `way` 3, `next`
    // is 2 and the fraction 1/3.
    next = std::clamp<size_t>(next, 1, places.size() - 1);
    while (next + 1 < places.size() && lengths[next] == lengths[next - 1]) ++next;
    while (next > 1 && lengths[next] == lengths[next - 1]) --next;
    const float step = lengths[next] - lengths[next - 1];
    return Lerp(places[next - 1], places[next], (way - lengths[next - 1]) / step);
  }
};

}  // namespace

Held<Tween> TweenPath(Ref<SceneObject> object, List<Vector3> points, float seconds) {
  return Tween::Custom(object, seconds, [=]() mutable -> Tween::Step {
    const Vector3 start = object->Position();
    // It begins where the object is; a first point that means just that is no detour.
    if (points.IsEmpty() || (points.First() - start).Length() > 0.001f * (points.Last() - start).Length())
      points.Insert(0, start);
    return [object, path = Path(points)](float part) { object->SetPosition(path.At(part)); };
  });
}
