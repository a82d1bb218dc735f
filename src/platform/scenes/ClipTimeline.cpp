/*
 * Reads drawn animations by name, fills the gaps in their keys, and works out how a layer looks at
 * a given frame. Named runs Complete once on each timeline and keeps it; At relies on that, since
 * it blends neighbouring keys without testing for missing values.
 */
#include "platform/scenes/ClipTimeline.h"

#include <cmath>
#include <map>

#include "platform/scenes/Content.h"

DESCRIBE(ClipKey)
DESCRIBE(ClipSwing)
DESCRIBE(ClipLayer)
DESCRIBE(ClipLabel)
DESCRIBE(ClipTimeline)

const ClipTimeline& ClipTimeline::Named(const std::string& name) {
  // Never destroyed, so the references given out stay good until the program ends.
  static auto& all = *new std::map<std::string, Held<ClipTimeline>>;
  Held<ClipTimeline>& timeline = all[name];
  if (!timeline) {
    timeline = Content::ReadRecord<ClipTimeline>("clips/" + name + ".xml");
    timeline->Complete();
  }
  return *timeline;
}

// What a key leaves out is as in the key before it.
void ClipTimeline::Complete() {
  for (const Held<ClipLayer>& one : layer) {
    // At reads a key in any case, so a layer must have at least one.
    if (one->key.IsEmpty()) one->key.Add(New<ClipKey>());
    if (one->from == 0) one->from = one->key.First()->frame;
    if (one->until == 0) one->until = frames;
    ClipKey before;
    before.x = before.y = before.angle = 0;
    before.alpha = before.scale = before.wide = before.high = 1;
    before.color.r = 1;
    for (const Held<ClipKey>& key : one->key) {
      for (float ClipKey::* const value : {&ClipKey::x, &ClipKey::y, &ClipKey::angle, &ClipKey::alpha,
                                           &ClipKey::scale, &ClipKey::wide, &ClipKey::high})
        if (std::isnan((*key).*value)) (*key).*value = before.*value;
      if (std::isnan(key->color.r)) key->color = before.color;
      before = *key;
    }
  }
}

ClipLayer::Look ClipLayer::At(float frame) const {
  // With linear keys at 1 and 8, frame 4.5 gives part 0.5. Before the first key and after the
  // last, both ends are the same key and part is 0.
  int next = 0;
  while (next < key.Count() && float(key[next]->frame) <= frame) ++next;
  const ClipKey& a = *key[std::max(0, next - 1)];
  const ClipKey& b = *key[std::min(next, key.Count() - 1)];
  const float length = float(b.frame - a.frame);
  const float part = length > 0 ? Eased(b.ease, (frame - float(a.frame)) / length) : 0;
  const auto between = [&](float ClipKey::* value) { return Lerp(a.*value, b.*value, part); };
  const float scale = between(&ClipKey::scale);
  Look look{{between(&ClipKey::x), between(&ClipKey::y)},
            {scale * between(&ClipKey::wide), scale * between(&ClipKey::high)},
            between(&ClipKey::angle),
            Lerp(a.color, b.color, part).WithAlpha(between(&ClipKey::alpha))};
  for (const Held<ClipSwing>& one : swing) {
    constexpr float gently = 15;  // frames
    // Between 0 and 60, frame 3 has room 3 and swings at a fifth of its strength; outside, room is
    // negative and the swing rests.
    const float room = std::min(frame - float(one->from), float(one->until) - frame);
    const float part = one->until > 0 ? Clamp01(room / gently) : 1;
    const float way = part * std::sin((frame - 1 - float(one->after)) / float(one->every) * 6.2831853f);
    look.place += Vector2{one->x, one->y} * way;
    look.scale = {look.scale.x * (1 + one->wide * way), look.scale.y * (1 + one->high * way)};
    look.angle += one->angle * way;
    look.color.a = Clamp01(look.color.a + one->alpha * way);
  }
  return look;
}
