/*
 * Plays a timeline by moving scene objects. OnCreated builds the layers once; after that OnUpdate
 * turns passed time into a frame, Begin starts the child clips and particles whose layers begin in
 * the frames just reached, and Show switches and poses the layers. Jumps go through GoTo, which
 * sets frame and time together and then takes the same two steps. With a puppet the layers are its
 * parts, GoTo also notes how they stand, and Show leads them over from there.
 */
#include "platform/scenes/MovieClip.h"

#include <algorithm>
#include <sstream>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Glow.h"
#include "platform/drawing/Image.h"
#include "platform/objects/App.h"
#include "platform/scenes/ClipTimeline.h"
#include "platform/scenes/Particles.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Puppet.h"

DESCRIBE(MovieClip)

namespace {
// In microseconds, rounded up so that dividing gives the frame back: frame 2 begins at 16667, and
// 16667 * 60 / 1000000 is 1 whole frame, where 16666 would give 0.
Clock::Micros BeginOf(int frame) { return (Clock::Micros(frame - 1) * 1000000 + 59) / 60; }

// What moves too little to be seen stays as it is, and a slow clip asks for fewer pictures.
void Place(SceneObject& object, Vector2 at, float angle, Vector2 scale) {
  // Compares with what the object has now, not with what was last asked for, so small steps add
  // up: at 0.08 units a picture, the third one (0.24) moves it.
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
  // Comes last, since it starts and shows the layers. It leaves isPlaying alone, so a clip that is
  // set not to play stands at frame 1.
  GoTo(1);
}

// An object that is already there under the layer's name is used as it is; only a new one gets its
// pivot and size from the timeline. With a puppet no such object is looked for, and what isn't a
// part is made anew below the puppet.
void MovieClip::AddLayers() {
  for (const Held<ClipLayer>& plan : timeline->layer) {
    if (puppet && AddPuppetParts(*plan)) continue;
    Layer& layer = layers.emplace_back();
    layer.plan = plan.Get();
    if (!puppet) layer.object = object->FindChild(plan->name);
    if (!layer.object) {
      layer.object = SceneObject::New(plan->name, puppet ? puppet->object : object);
      if (puppet) {
        layer.isAddedToPuppet = true;
        layer.object->SetActive(false);
        layer.object->SetAnchors(puppet->object->Pivot(), puppet->object->Pivot());
      }
      layer.object->SetPivot(plan->pivot);
      // A size of zero means the sprite's own.
      if (plan->sprite) layer.object->SetSize(plan->size == Vector2() ? plan->sprite.Size() : plan->size);
    }
    if (plan->sprite) {
      layer.image = layer.object->GetOrAdd<Image>();
      layer.image->SetSprite(plan->sprite);
    }
    // What these play must be known before they are switched on.
    if (!plan->effect.empty()) {
      Particles* const particles = new Particles;
      particles->effect = plan->effect;
      // Otherwise the effect would give the layer's object to the pool when it ends, though Begin
      // must be able to play it again.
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
  if (puppet) AddPartsAtRest();
}

// False when it names none of them: then it is a prop or an effect of this clip alone.
bool MovieClip::AddPuppetParts(const ClipLayer& plan) {
  // A layer with no sprite, effect or clip can only mean parts, so a missing name is logged, and
  // the result is true even if none was found, which keeps AddLayers from making an empty object.
  // A name may hold several parts: "a b" gives two layers that share one plan.
  bool isPart = !plan.sprite && plan.effect.empty() && plan.clip.empty();
  std::istringstream names(plan.name);
  for (std::string name; names >> name;) {
    const Ref<SceneObject> part = puppet->FindPart(name);
    if (!part) {
      if (isPart) LogError("the clip '" + clip + "' moves a '" + name + "' that its puppet hasn't");
      continue;
    }
    isPart = true;
    Layer& layer = layers.emplace_back();
    layer.plan = &plan;
    layer.object = part;
    layer.group = part->Get<CanvasGroup>();
  }
  return isPart;
}

// Parts that the timeline doesn't move get a layer too, without a plan. Show then leads them back
// to the rest pose; without it they would stay as the clip before left them.
void MovieClip::AddPartsAtRest() {
  for (const Puppet::Part& part : puppet->Parts()) {
    const auto moves = [&](const Layer& layer) { return layer.object == part.object; };
    if (std::any_of(layers.begin(), layers.end(), moves)) continue;
    Layer& layer = layers.emplace_back();
    layer.plan = nullptr;
    layer.object = part.object;
    layer.isShownAtRest = part.isSwitchedOn;
    layer.group = part.object->Get<CanvasGroup>();
  }
}

// ---------------------------------------------------------------- time

void MovieClip::OnEnabled() { seen = Clock::Now(); }

void MovieClip::OnDisabled() {
  // These hang below the puppet and not below this clip's object, so switching that off doesn't
  // hide them.
  for (const Layer& layer : layers)
    if (layer.isAddedToPuppet && layer.object) layer.object->SetActive(false);
}

void MovieClip::OnTaken() {
  if (isGivenBack) GoToAndPlay(1);
}

void MovieClip::OnUpdate() {
  // While the parts pass over from their former pose, even a calm clip moves at the full rate.
  const bool isPassing = puppet && Clock::Now() - takenOver < Clock::ToMicros(timeline->passing);
  // Must return before `seen` is touched: the skipped time is then counted at the next calm
  // moment.
  if (timeline->isCalm && !isPassing && !Clock::IsTime(Clock::calm)) return;
  // `seen` moves on while the clip is stopped as well, so a pause isn't made up for later.
  const Clock::Micros passed = Clock::Now() - std::exchange(seen, Clock::Now());
  if (!isPlaying || passed == 0) return;
  time += passed;
  const int total = TotalFrames(), last = frame;
  // Sixty frames of the clock may be a few microseconds short of a second.
  constexpr Clock::Micros tolerance = 500;
  // With 60 frames a round is 999500 long: a time of 999600 becomes 100 and shows frame 1, not
  // frame 60 once more.
  if (isLooping) time %= BeginOf(total + 1) - tolerance;
  time = std::min(time, BeginOf(isLooping ? total + 1 : total));
  // The tolerance lets a frame come slightly early: 16300 already counts as frame 2. A clip that
  // doesn't loop was held at the beginning of its last frame above.
  frame = std::min(total, 1 + int((time + tolerance) * 60 / 1000000));
  // The clip has wrapped round: from 58 to 3 of 60 it starts what begins in 59 to 60, then in 1 to
  // 3. If the frame is the same as before, the range below is empty and nothing starts twice.
  if (frame < last) {
    Begin(last + 1, total);
    Begin(1, frame);
  } else {
    Begin(last + 1, frame);
  }
  // The pose goes by the exact time, between frames: 25000 gives 2.5, while `frame` is 2 and
  // decides what is shown.
  Show(1 + float(time) * 6e-5f);
  if (isLooping || frame < total) return;
  isPlaying = false;
  if (isGivenBack) Pool::GiveBack(object);
}

// The order matters: the puppet's poses are noted before Show changes them. Only layers that begin
// at this very frame are started by Begin; one that began earlier is shown without a new start.
void MovieClip::GoTo(int to) {
  frame = std::clamp(to, 1, TotalFrames());
  time = BeginOf(frame);
  seen = Clock::Now();
  if (puppet) TakeOverPuppet();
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
  // An unknown label gives 0, which is no frame, so the clip goes on as it was.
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

void MovieClip::TakeOverPuppet() {
  // Takes whatever pose the parts are in, even one halfway through an earlier passing, so a quick
  // change of clips doesn't make them jump.
  takenOver = Clock::Now();
  for (Layer& layer : layers) {
    if (!layer.object) continue;
    const Vector3 scale = layer.object->LocalScale();
    layer.before = {layer.object->AnchoredPosition(), {scale.x, scale.y}, layer.object->LocalAngles().z};
  }
}

MovieClip::Pose MovieClip::Passing(const Layer& layer, const Pose& to) const {
  // The share of the passing time that is over: 0.05 of 0.2 seconds is 0.25. The lower bound
  // avoids dividing by zero when the timeline has no passing time.
  const float part = float(Clock::Now() - takenOver) * 1e-6f / std::max(timeline->passing, 0.001f);
  if (part >= 1) return to;
  const float eased = Eased(Ease::InOutSine, part);
  return {Lerp(layer.before.place, to.place, eased), Lerp(layer.before.scale, to.scale, eased),
          Lerp(layer.before.angle, to.angle, eased)};
}

void MovieClip::Begin(int first, int last) {
  for (const Layer& layer : layers) {
    if (!layer.plan || layer.plan->from < first || layer.plan->from > last || !layer.object) continue;
    if (layer.child) layer.child->GoToAndPlay(1);
    if (layer.particles) layer.particles->Play();
  }
}

void MovieClip::Show(float exactFrame) {
  if (puppet && !object->IsActive()) return;  // another clip moves it
  for (const Layer& layer : layers) {
    if (!layer.object) continue;
    const ClipLayer* const plan = layer.plan;
    const bool isShown = plan ? frame >= plan->from && frame <= plan->until : layer.isShownAtRest;
    layer.object->SetActive(isShown);
    // Layers are still switched on and off when nothing is drawn; only the work on their looks is
    // saved.
    if (!isShown || !App::IsDrawing()) continue;
    Pose pose;
    if (plan) {
      const ClipLayer::Look look = plan->At(exactFrame);
      // Place and size take the same factor, so the whole clip grows about its origin.
      pose = {look.place * timeline->scale, look.scale * timeline->scale, look.angle};
      if (layer.image) layer.image->SetColor(Glowing(look.color, plan->glow));
      if (layer.group) layer.group->SetAlpha(look.color.a);
    } else if (layer.group) {
      // A clip before this one may have faded the part.
      layer.group->SetAlpha(1);
    }
    if (puppet) pose = Passing(layer, pose);
    Place(*layer.object, pose.place, pose.angle, pose.scale);
  }
}
