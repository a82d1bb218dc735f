/*
 * Plays the barkeeper's clips one order at a time. PlayAnimation starts a coroutine that waits for
 * its turn, clears away a beer still standing there and then plays the wanted clip for its length.
 * TryPlayClip does the switching and keeps `currentAnimationType`, which tells the next order
 * whether there is a beer.
 */
#include "table/tavern/DadorBeerAnimationController.h"

#include "app/FMODAudioManager.h"
#include "platform/base/Log.h"
#include "platform/objects/App.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Template.h"
#include "playerdata/Teaching.h"
#include "table/tavern/ClipParts.h"

DESCRIBE(DadorBeerAnimationController)

using Service = DadorBeerAnimationController::AnimationType;

void DadorBeerAnimationController::OnCreated() {
  if (!clip) clip = Create<MovieClip>("Barkeeper", object);
}

void DadorBeerAnimationController::PlayAnimation(AnimationType type) {
  if (App::IsDrawing() && (!IsTutorial() || type == Service::empty)) Start(this, CoPlayAnimation(type));
}

// One order after the other. A full mug is always cleared away before anything else happens.
Co DadorBeerAnimationController::CoPlayAnimation(AnimationType type) {
  if (type == currentAnimationType) co_return;
  Log("[Animation] Play animation: " + NameOf(type));
  while (isPlayingClip) co_await NextFrame();
  // Set before the next wait, so that of several waiting orders one goes on and the others keep
  // waiting until both its clips are over.
  isPlayingClip = true;
  const bool hasBeer = currentAnimationType == Service::idle || currentAnimationType == Service::serve;
  if (hasBeer && type != Service::clear) {
    const float length = TryPlayClip(Service::clear);
    if (length > 0) co_await Seconds(length);
  }
  const float length = TryPlayClip(type);
  if (length > 0) co_await Seconds(length);
  isPlayingClip = false;
}

float DadorBeerAnimationController::TryPlayClip(AnimationType type) {
  // Read before ShowPart turns the clip to another mood, and while `currentAnimationType` still
  // names the part with the beer.
  const int foamFrame = type == Service::clear ? FoamFrame() : 0;
  const Ref<MovieClip> part = ShowPart(clip, NameOf(type));
  if (!part) return 0;
  currentAnimationType = type;
  if (type == Service::serve) PlaySound(SoundName::BeerServe);
  // When clearing, the clip named here and whatever lies in it keep their frames.
  if (type != Service::empty) Rewind(part, type == Service::clear ? "BierSchuamMove" : "");
  if (type == Service::clear) {
    // Comes after Rewind, which may have sent this clip back to frame 1.
    if (const Ref<MovieClip> foam = part->ChildClip("schaum")) foam->GoToAndStop(foamFrame);
    // Runs on its own, so that the length can be returned at once.
    Start(this, CoPlaySoundOfClearing());
  }
  return LengthOf(part);
}

// How far the foam has sunk: the mug is carried off as full as it stood there.
int DadorBeerAnimationController::FoamFrame() const {
  if (currentAnimationType == Service::empty) return 0;
  const Ref<MovieClip> part = clip->ChildClip(NameOf(currentAnimationType));
  const Ref<MovieClip> foam = part ? part->ChildClip("schaum") : Ref<MovieClip>();
  return foam ? foam->CurrentFrame() : 0;
}

Co DadorBeerAnimationController::CoPlaySoundOfClearing() {
  co_await Seconds(1);
  PlaySound(SoundName::BeerRemove);
}
