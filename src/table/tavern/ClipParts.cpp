/*
 * Finds the moving part of a character's clip for a mood, rewinds it and tells how long it runs.
 */
#include "table/tavern/ClipParts.h"

#include "platform/base/Log.h"
#include "platform/scenes/MovieClip.h"

Ref<MovieClip> ShowPart(const Ref<MovieClip>& clip, const std::string& mood) {
  clip->GoToAndStop(mood);
  const Ref<MovieClip> part = clip->ChildClip(mood);
  if (!part) Log("[Animation] No sub clip of type -> " + mood);
  return part;
}

void Rewind(const Ref<MovieClip>& part, const std::string& except) {
  if (!except.empty() && part->object->name == except) return;
  part->GoToAndPlay(1);
  for (const Ref<SceneObject>& child : part->object->Children())
    if (const Ref<MovieClip> inner = child->Get<MovieClip>()) Rewind(inner, except);
}

// At 60 frames a second, and never 0: 90 frames give 1.5 seconds, an empty clip still 1/60.
float LengthOf(const Ref<MovieClip>& part) { return float(std::max(part->TotalFrames(), 1)) / 60; }
