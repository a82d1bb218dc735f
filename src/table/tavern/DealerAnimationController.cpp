/*
 * Plays the dealer's moods on the clip given to Setup. PlayAnimation starts a coroutine that
 * ignores the mood already shown, and on the way to idle plays a transition first. TryPlayClip
 * does the switching with its sounds and sparks, and keeps `currentDealerAnimationType`, by which
 * the next transition is chosen.
 */
#include "table/tavern/DealerAnimationController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/objects/App.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Pool.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/tavern/ClipParts.h"

DESCRIBE(DealerAnimationController)

using Mood = DealerAnimationController::DealerAnimationType;

void DealerAnimationController::Setup(Ref<MovieClip> clip) {
  dealerClip = clip;
  PlayAnimation(Mood::idle);
}

void DealerAnimationController::PlayAnimation(DealerAnimationType type) {
  if (App::IsDrawing()) Start(this, CoPlayAnimation(type));
}

Mood DealerAnimationController::GetTransition(DealerAnimationType current) {
  // Only lost and won have a clip that leads back; any other mood gives idle itself.
  return current == Mood::lost ? Mood::lostToIdle : current == Mood::won ? Mood::wonToIdle : Mood::idle;
}

Co DealerAnimationController::CoPlayAnimation(DealerAnimationType type) {
  if (type == currentDealerAnimationType || !dealerClip) co_return;
  Log("[Animation] Play dealer animation: " + NameOf(type));
  if (type == Mood::idle) {
    // Without a part for the transition the length is 0, and idle follows at once.
    const float length = TryPlayClip(GetTransition(currentDealerAnimationType));
    if (length > 0) co_await Seconds(length);
  }
  TryPlayClip(type);
}

float DealerAnimationController::TryPlayClip(DealerAnimationType type) {
  const Ref<MovieClip> part = ShowPart(dealerClip, NameOf(type));
  if (!part) return 0;
  Rewind(part);
  // Set only when a part was found, so a missing one leaves the old mood standing.
  currentDealerAnimationType = type;
  if (type == Mood::lost) {
    PlayDealerSound("Lost");
    if (dealerClip->object->name == "Automaton") Spark();
  }
  if (type == Mood::won) PlayDealerSound("Won");
  return LengthOf(part);
}

void DealerAnimationController::PlayDealerSound(const char* ending) {
  // The object's name is half of the sound's: a clip called Automaton asks for AutomatonLost or
  // AutomatonWon. Whoever renames the object changes the sound.
  PlaySound(EnumExtensions::ToEnum<SoundName>(dealerClip->object->name + ending));
}

void DealerAnimationController::Spark() {
  const Ref<SceneObject> anchor = Hud().dealerAnchor;
  for (int i = 0; i < 3; ++i) {
    const Ref<SceneObject> spark = Pool::Named("Game").Take("UILightningParticleAutomaton", anchor);
    // When the pool has nothing to give, the other sparks and the shaking of the screen are
    // dropped too.
    if (!spark) return;
    spark->SetLocalScale(1);
    spark->SetLocalPosition({float(Chance::Range(-500, 500)), float(Chance::Range(-250, 750))});
  }
  Game().ShakeScreen(15, 0.2f);
}
