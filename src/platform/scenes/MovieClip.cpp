#include "platform/scenes/MovieClip.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Glow.h"
#include "platform/drawing/Image.h"
#include "platform/objects/App.h"
#include "platform/scenes/ClipTimeline.h"
#include "platform/scenes/Particles.h"
#include "platform/scenes/Pool.h"

DESCRIBE(MovieClip, clip, isLooping, isGivenBack, isPlaying)

namespace {
Clock::Micros BeginOf(int frame) { return (Clock::Micros(frame - 1) * 1000000 + 59) / 60; }

// What moves too little to be seen stays as it is, and a slow clip asks for fewer pictures.
void Place(SceneObject& object, Vector2 at, float angle, Vector2 scale) {
  const Vector3 now = object.LocalScale();
  const Vector2 way = at - object.AnchoredPosition(), growth = scale - Vector2{now.x, now.y};
  const float turn = angle - object.LocalAngles().z;
  if (std::max(std::abs(way.x), std::abs(way.y)) < 0.2f && std::abs(turn) < 0.05f &&
      std::max(std::abs(growth.x), std::abs(growth.y)) < 0.002f)
    return;
  object.SetAnchoredPosition(at);
  object.SetLocalAngles({0, 0, angle});
  object.SetLocalScale({scale.x, scale.y, 1});
}
}  // namespace

void MovieClip::OnCreated() {
  timeline = &ClipTimeline::Named(clip);
  isLooping |= timeline->isLooping;
  AddLayers();
  GoTo(1);
}

void MovieClip::AddLayers() {
  for (const Held<ClipLayer>& plan : timeline->layer) {
    Layer& layer = layers.emplace_back();
    layer.object = object->FindChild(plan->name);
    if (!layer.object) {
      layer.object = SceneObject::New(plan->name, object);
      layer.object->SetPivot(plan->pivot);
      if (plan->sprite) layer.object->SetSize(plan->size == Vector2() ? plan->sprite.Size() : plan->size);
    }
    if (plan->sprite) {
      layer.image = layer.object->GetOrAdd<Image>();
      layer.image->SetSprite(plan->sprite);
      layer.image->isHitByPointer = false;
    }
    // What these play must be known before they are switched on.
    if (!plan->effect.empty()) {
      Particles* const particles = new Particles;
      particles->effect = plan->effect;
      particles->isGivenBack = false;
      layer.object->AddComponent(particles);
      layer.particles = particles;
    }
    if (!plan->clip.empty()) {
      layer.group = layer.object->GetOrAdd<CanvasGroup>();
      layer.child = layer.object->Get<MovieClip>();
      if (layer.child) continue;  // a template brought it along
      MovieClip* const child = new MovieClip;
      child->clip = plan->clip;
      layer.object->AddComponent(child);
      layer.child = child;
    }
  }
}

// ---------------------------------------------------------------- time

void MovieClip::OnEnabled() { seen = Clock::Now(); }

void MovieClip::OnTaken() {
  if (isGivenBack) GoToAndPlay(1);
}

void MovieClip::OnUpdate() {
  if (timeline->isCalm && !Clock::IsTime(Clock::calm)) return;
  const Clock::Micros passed = Clock::Now() - std::exchange(seen, Clock::Now());
  if (!isPlaying || passed == 0) return;
  time += passed;
  const int total = TotalFrames(), last = frame;
  // Sixty frames of the clock may be a few microseconds short of a second.
  constexpr Clock::Micros tolerance = 500;
  if (isLooping) time %= BeginOf(total + 1) - tolerance;
  time = std::min(time, BeginOf(isLooping ? total + 1 : total));
  frame = std::min(total, 1 + int((time + tolerance) * 60 / 1000000));
  if (frame < last) {
    Begin(last + 1, total);
    Begin(1, frame);
  } else {
    Begin(last + 1, frame);
  }
  Show(1 + float(time) * 6e-5f);
  if (isLooping || frame < total) return;
  isPlaying = false;
  if (isGivenBack) Pool::GiveBack(object);
}

void MovieClip::GoTo(int to) {
  frame = std::clamp(to, 1, TotalFrames());
  time = BeginOf(frame);
  seen = Clock::Now();
  Begin(frame, frame);
  Show(float(frame));
}

void MovieClip::Play() {
  if (!isPlaying && !isLooping && frame == TotalFrames()) GoTo(1);
  isPlaying = true;
  seen = Clock::Now();
}

void MovieClip::Stop() { isPlaying = false; }

void MovieClip::GoToAndPlay(int to) {
  GoTo(to);
  isPlaying = true;
}

void MovieClip::GoToAndStop(int to) {
  GoTo(to);
  isPlaying = false;
}

void MovieClip::GoToAndPlay(std::string_view label) {
  if (const int to = FrameOf(label)) GoToAndPlay(to);
}

void MovieClip::GoToAndStop(std::string_view label) {
  if (const int to = FrameOf(label)) GoToAndStop(to);
}

int MovieClip::TotalFrames() { return timeline ? timeline->frames : 1; }

int MovieClip::FrameOf(std::string_view name) {
  if (timeline)
    for (const Held<ClipLabel>& label : timeline->label)
      if (label->name == name) return label->frame;
  Log("the clip '" + clip + "' has no label '" + std::string(name) + "'");
  return 0;
}

Ref<MovieClip> MovieClip::ChildClip(std::string_view name) {
  const Ref<SceneObject> child = object->FindBelow(name);
  return child ? child->Get<MovieClip>() : Ref<MovieClip>();
}

// ---------------------------------------------------------------- layers

void MovieClip::Begin(int first, int last) {
  for (size_t i = 0; i < layers.size(); ++i) {
    const ClipLayer& plan = *timeline->layer[int(i)];
    const Layer& layer = layers[i];
    if (plan.from < first || plan.from > last || !layer.object) continue;
    if (layer.child) layer.child->GoToAndPlay(1);
    if (layer.particles) layer.particles->Play();
  }
}

void MovieClip::Show(float exactFrame) {
  for (size_t i = 0; i < layers.size(); ++i) {
    const ClipLayer& plan = *timeline->layer[int(i)];
    const Layer& layer = layers[i];
    if (!layer.object) continue;
    const bool isShown = frame >= plan.from && frame <= plan.until;
    layer.object->SetActive(isShown);
    if (!isShown || !App::IsDrawing()) continue;
    const ClipLayer::Look look = plan.At(exactFrame);
    Place(*layer.object, look.place * timeline->scale, look.angle, look.scale * timeline->scale);
    if (layer.image) layer.image->SetColor(Glowing(look.color, plan.glow));
    if (layer.group) layer.group->SetAlpha(look.color.a);
  }
}
