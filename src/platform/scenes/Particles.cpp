/*
 * Shows particle effects without storing a single particle. Play fixes a beginning and a seed, and
 * from these and the clock ForEach works out which particles live at this moment; Count and Draw
 * visit them. Each particle gets its own Dice, which repeats the same rolls in each picture. Draw
 * must therefore take its rolls in an order that doesn't depend on age, or a particle would jump
 * in flight. OnUpdate only asks for new pictures and notices the end.
 */
#include "platform/scenes/Particles.h"

#include <cmath>

#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/drawing/Glow.h"
#include "platform/drawing/Renderer.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/ParticleEffect.h"
#include "platform/scenes/Pool.h"

DESCRIBE(Particles)
DESCRIBE(ParticleSpray)
DESCRIBE(ParticleEffect)

namespace {

struct AllEffects : Record {
  FIELDS(AllEffects)
  FIELD(List<Held<ParticleEffect>>, effect);
};
DESCRIBE(AllEffects)

// The same numbers again for the same particle.
class Dice {
 public:
  explicit Dice(uint32_t seed) : state(seed * 0x9E3779B9u + 0x7F4A7C15u) {}
  float Part() {
    state = (state ^ state >> 16) * 0x85EBCA6Bu;
    state = (state ^ state >> 13) * 0xC2B2AE35u;
    state += 0x9E3779B9u;
    // Uses 24 bits, which a float holds exactly, so the result is from 0 up to but never 1:
    // int(Part() * 3) is 0, 1 or 2.
    return float((state ^ state >> 16) >> 8) / float(1 << 24);
  }
  float In(Vector2 range) { return Lerp(range.x, range.y, Part()); }

 private:
  uint32_t state;
};

// Where a value stands that goes through these, evenly spaced.
template <class T>
T Along(const List<T>& values, float part) {
  // Needs at least one value. With three values, 0.75 gives 1.5: halfway between the second and
  // the third. At 1 the bounds keep both indices on the last value.
  const float at = part * float(values.Count() - 1);
  const int index = std::min(int(at), values.Count() - 1);
  return Lerp(values[index], values[std::min(index + 1, values.Count() - 1)], at - float(index));
}

constexpr float toRadians = 0.01745329252f;

}  // namespace

const List<Held<ParticleEffect>>& ParticleEffect::All() {
  // Read once and never freed, so the pointers that Named hands out stay good.
  static const auto& all = *new Held<AllEffects>(Content::ReadRecord<AllEffects>("effects.xml"));
  return all->effect;
}

const ParticleEffect* ParticleEffect::Named(const std::string& name) {
  const int index = All().FindIndex([&](const Held<ParticleEffect>& effect) { return effect->name == name; });
  if (index >= 0) return All()[index].Get();
  LogError("content/effects.xml has no effect '" + name + "'");
  return nullptr;
}

// ---------------------------------------------------------------- time

void Particles::OnEnabled() { Play(); }

void Particles::Play() {
  // An effect that isn't found leaves the plan null; HasEnded is then true, and the next update
  // ends it.
  if (!plan || plan->name != effect) plan = ParticleEffect::Named(effect);
  begin = Clock::Now();
  stop = INT64_MAX;
  seed = uint32_t(Chance::Range(0, INT32_MAX));
  isFlying = true;
  NeedsDrawing();
}

// A second call can't move the end further back. Particles already born live out their lives.
void Particles::Stop() { stop = std::min(stop, Clock::Now()); }

bool Particles::HasEnded() const {
  if (!plan) return true;
  return plan->spray.All([&](const Held<ParticleSpray>& spray) {
    const bool isStopped = stop != INT64_MAX;
    // The last birth, to which the longest life is added: with a delay of 0.5, 1 second of births
    // and a life of up to 0.6 it ends after 2.1 seconds; stopped at 1, after 1.6.
    const Clock::Micros lastOne = begin + Clock::ToMicros(spray->delay + spray->during);
    if (spray->isEndless && !isStopped) return false;
    return Clock::Now() >=
           (spray->isEndless ? stop : std::min(stop, lastOne)) + Clock::ToMicros(spray->life.y);
  });
}

void Particles::OnUpdate() {
  if (!isFlying) return;
  if (!plan || !plan->isCalm || Clock::IsTime(Clock::calm)) NeedsDrawing();
  if (!HasEnded()) return;
  isFlying = false;
  if (isGivenBack) Pool::GiveBack(object);
}

template <class Visit>
void Particles::ForEach(const Visit& visit) const {
  if (!isFlying || !plan) return;
  const float now = float(Clock::Now() - begin) * 1e-6f;
  // Births end at the stop, while ages go on by `now`.
  const float until = stop == INT64_MAX ? now : std::min(now, float(stop - begin) * 1e-6f);
  uint32_t number = seed;
  for (const Held<ParticleSpray>& held : plan->spray) {
    const ParticleSpray& spray = *held;
    const float step = spray.during / float(std::max(1, spray.count));
    // Gives each spray of the effect its own rolls.
    number += 0x632BE5ABu;
    int first = 0, last = spray.count - 1;
    if (step > 0) {
      // Skips those that must be dead by now. With 4 in 2 seconds, no delay, a life of up to 1 and
      // the time at 3.25, an endless spray visits numbers 4 to 6, born at 2, 2.5 and 3; otherwise
      // the last is number 3, and none is visited.
      first = std::max(0, int((now - spray.delay - spray.life.y) / step));
      // Must round down, not towards zero: stopped at 0.3 with a delay of 0.5 and a step of 0.5
      // this is -1, so none comes. Cut to 0, the first one would still appear after the stop.
      const int born = int(std::floor((until - spray.delay) / step));
      last = spray.isEndless ? born : std::min(last, born);
    } else if (until < spray.delay) {
      continue;
    }
    for (int i = first; i <= last; ++i) {
      // The seed depends on the particle's number alone, so it stays the same when `first` moves
      // on. The life takes the first roll, and the visitor goes on from the second.
      Dice dice(number + uint32_t(i) * 0x2545F491u);
      const float age = now - spray.delay - step * float(i), life = dice.In(spray.life);
      if (age >= 0 && age < life) visit(spray, dice, age, life);
    }
  }
}

int Particles::Count() const {
  int count = 0;
  ForEach([&](const ParticleSpray&, Dice&, float, float) { ++count; });
  return count;
}

// ---------------------------------------------------------------- picture

void Particles::Draw(Renderer& renderer) {
  const Matrix& toWorld = object->ToWorld();
  ForEach([&](const ParticleSpray& spray, Dice& dice, float age, float life) {
    const Vector2 start{(dice.Part() - 0.5f) * spray.area.x, (dice.Part() - 0.5f) * spray.area.y};
    float way = (spray.direction + (dice.Part() - 0.5f) * spray.spread) * toRadians;
    // One that starts exactly in the middle has no way outwards and keeps the rolled direction.
    if (spray.isOutwards && start.Length() > 0) way = std::atan2(start.y, start.x);
    const Vector2 along{std::cos(way), std::sin(way)};
    const float speed = dice.In(spray.speed);

    // With drag the speed fades as e^-drag*t; `far` is how many seconds' worth of the first speed that makes.
    const float left = std::exp(-spray.drag * age);
    const float far = spray.drag > 0 ? (1 - left) / spray.drag : age;
    // How far a gravity of 1 has pulled it by now: at age 1 it is 0.5 without drag, about 0.37
    // with a drag of 1.
    const float fall = spray.drag > 0 ? (age - far) / spray.drag : age * age / 2;
    Vector2 place = spray.middle + start + along * (dice.In(spray.ring) + speed * far);
    place.y -= spray.gravity * fall;
    const float phase = dice.Part() * 6.2831853f;
    // Taking off the sine of the phase makes the swing begin at the particle's starting place.
    place.x += spray.sway.x * (std::sin(age * spray.sway.y * 6.2831853f + phase) - std::sin(phase));

    const float part = age / life;
    const Sprite sprite =
        spray.sprite.IsEmpty() ? Sprite() : spray.sprite[int(dice.Part() * float(spray.sprite.Count()))];
    const Vector2 whole = sprite ? sprite.Size() : Vector2{1, 1};
    // A picture of 200 by 100 with size 40 gets the factor 0.2 and is drawn 40 by 20. Without a
    // sprite it is a square.
    const float size = dice.In(spray.size) * Along(spray.sizes, part) / std::max(whole.x, whole.y);
    // The spin goes by `far`, so drag slows the turning as well.
    float angle = (dice.In(spray.angle) + dice.In(spray.spin) * far) * toRadians, longer = 1;
    if (spray.stretch > 0) {  // its picture points to the right
      // The speed at this moment, with the fall but without the sway. A stretch of 0.5 at 1000
      // units a second makes it 1.5 times as long.
      const Vector2 velocity{along.x * speed * left, along.y * speed * left - spray.gravity * far};
      angle = std::atan2(velocity.y, velocity.x);
      longer += spray.stretch * velocity.Length() / 1000;
    }
    const Vector2 right = Vector2{std::cos(angle), std::sin(angle)} * (whole.x * size * longer / 2);
    const Vector2 up = Vector2{-std::sin(angle), std::cos(angle)} * (whole.y * size / 2);

    Color tint = Along(spray.colors, part);
    tint = {tint.r * color.r, tint.g * color.g, tint.b * color.b, tint.a * color.a};
    // The middle is moved as a point; the two half sides are only directions, so the object's
    // position isn't added to them.
    const Vector3 middle = toWorld.Apply(place), x = toWorld.ApplyToDirection(right),
                  y = toWorld.ApplyToDirection(up);
    renderer.DrawQuad({middle - x - y, middle - x + y, middle + x + y, middle + x - y}, sprite,
                      Glowing(tint, spray.glow));
  });
}
