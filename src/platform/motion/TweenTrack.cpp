/*
 * Runs tweens over properties of up to four numbers through a track's `read` and `write`. `Start`
 * stores the goal, `ReadStart` fetches the start value and `Write` mixes the two. Shakes go
 * another way: a custom tween whose begin function reads the resting values and draws random
 * swings, and whose step adds the current offset to them.
 */
#include "platform/motion/TweenTrack.h"

#include <cmath>

#include "platform/base/Chance.h"
#include "platform/motion/Tweens.h"

Held<Tween> Tween::Track::Start(Ref<Kept> target, std::initializer_list<float> to, float seconds) const {
  const Held<Tween> tween(new Tween(std::move(target), seconds));
  tween->track = this;
  std::copy(to.begin(), to.end(), tween->to);
  Tweens::Add(*tween);
  return tween;
}

void Tween::Track::ReadStart(Tween& tween) const {
  read(*tween.target, tween.from);
  if (!isAngle) return;
  // Shifts the start by whole turns to within 180 degrees of the goal: from 350 to 10 the
  // remainder of -340 is 20, so it starts at -10 and turns by 20.
  for (int i = 0; i < count; ++i)
    tween.from[i] = tween.to[i] - std::remainder(tween.to[i] - tween.from[i], 360.0f);
}

void Tween::Track::Write(Tween& tween, float eased) const {
  if (eased == 1) return write(*tween.target, tween.to);  // to the last bit
  float values[4];
  for (int i = 0; i < count; ++i) values[i] = Lerp(tween.from[i], tween.to[i], eased);
  write(*tween.target, values);
}

namespace {

// From swing to swing: each to nearly the opposite side, the first ones quick, the last one home.
struct Swings {
  struct Swing {
    float end;  // of the time, 0 to 1
    float offset[3];
  };
  std::vector<Swing> swings;

  Swings(float seconds, const Shake& shake) {
    // At least two, one out and one home; the small addition keeps a product just short of a whole
    // number from losing a swing.
    const int count = std::max(2, int(float(shake.vibrato) * seconds + 0.001f));
    float angle = Chance::Range(0.0f, 360.0f), end = 0;
    for (int i = 0; i < count; ++i) {
      const float left = i == count - 1 ? 0 : shake.isFadingOut ? 1 - float(i) / float(count) : 1;
      const float radians = angle / 57.2957795f, far = shake.strength * left;
      const float across = std::cos(radians) * far, along = std::sin(radians) * far;
      // When fading, the swings grow longer as they grow weaker. Four of them last 0.1, 0.2, 0.3
      // and 0.4 of the time and reach 1, 0.75, 0.5 and 0 of the strength.
      end += shake.isFadingOut ? 2 * float(i + 1) / float(count * (count + 1)) : 1 / float(count);
      swings.push_back({end, {across, along * shake.height, 0}});
      angle += 180 + Chance::Range(-shake.randomness, shake.randomness);
    }
  }
  void At(float part, Ease ease, float* offset) const {
    size_t at = 0;
    while (at + 1 < swings.size() && part >= swings[at].end) ++at;
    const float begin = at ? swings[at - 1].end : 0;
    const float eased = Eased(ease, (part - begin) / (swings[at].end - begin));
    for (int i = 0; i < 3; ++i)
      offset[i] = Lerp(at ? swings[at - 1].offset[i] : 0, swings[at].offset[i], eased);
  }
};

}  // namespace

Held<Tween> Tween::Track::StartShake(Ref<Kept> target, float seconds, Shake shake) const {
  const Held<Tween> tween = Tween::Custom(std::move(target), seconds, {});
  tween->isEasingItself = true;
  // Set only now, since it needs the tween. It takes a plain pointer: a `Held` would make the
  // tween hold itself.
  tween->begin = [this, shake, seconds, tween = tween.Get()]() -> Step {
    read(*tween->target, tween->from);
    return [this, tween, swings = Swings(seconds, shake)](float part) {
      float values[4];
      std::copy(tween->from, tween->from + count, values);
      // At both ends the resting values are written without any offset, so no rounding is left
      // behind.
      if (part > 0 && part < 1) {
        float offset[3];
        swings.At(part, tween->ease, offset);
        // `offset` has three numbers, so a track that shakes may have a `count` of three at most.
        for (int i = 0; i < count; ++i) values[i] += offset[i];
      }
      write(*tween->target, values);
    };
  };
  return tween;
}
