/*
 * Sends a shadow picked by chance from one edge to the other, again and again, with a pause
 * between. `CoWalk` leads: it starts the sound of the steps and the bobbing beside itself, and
 * stops the bobbing when the crossing is done. Nothing starts where nothing is drawn.
 */
#include "table/tavern/TavernShadowAnimation.h"

#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"

DESCRIBE(TavernShadowAnimation)

void TavernShadowAnimation::OnStarted() {
  if (App::IsDrawing()) Start(this, CoWalk());
}

Sprite TavernShadowAnimation::LoadSpriteWithName(const std::string& name, const std::string& path) {
  return Sprite::Load(path + name);
}

// A walk takes its time, but only its middle third is seen. The rest is waited for: a still room needs no new
// pictures.
Co TavernShadowAnimation::CoWalk() {
  constexpr float edge = 1050, seenPart = 0.35f;
  const Ref<SceneObject> shadow = tavernShadow->object;
  shadow->SetActive(false);
  float side = Chance::Range(1, 101) < 50 ? -edge : edge;
  co_await Seconds(float(Chance::Range(5, 15)));
  for (;;) {
    currentTavernShadow = TavernShadowName(Chance::Range(1, 5));
    tavernShadow->SetSprite(LoadSpriteWithName(NameOf(currentTavernShadow), "TavernShadows/"));
    tavernShadow->SetNativeSize();
    // Two of them are drawn walking to the left, two to the right.
    const bool isDrawnToLeft = currentTavernShadow <= TavernShadowName::tavernShadow2;
    // At side 1050 the walk goes to the left, so the first two pictures stay as drawn and the
    // other two are mirrored.
    shadow->SetLocalScale({isDrawnToLeft == (side > 0) ? 1.0f : -1.0f, 1, 1});
    shadow->SetLocalX(side);
    // From here on this is the goal of the walk, and the next walk starts there.
    side = -side;

    // A walk of 10 seconds has 3.25 unseen, 3.5 seen and 3.25 unseen again.
    const float duration = float(Chance::Range(10, 13)), unseen = duration * (1 - seenPart) / 2;
    Start(this, DelayedSteps(duration / 7));
    co_await Seconds(unseen);
    shadow->SetActive(true);
    const Routine bobbing = Start(this, CoBob());
    co_await TweenLocalX(shadow, side, duration * seenPart)->SetEase(Ease::Linear);
    // `CoBob` has no end of its own.
    Stop(bobbing);
    shadow->SetActive(false);
    co_await Seconds(unseen + float(Chance::Range(10, 20)));
  }
}

Co TavernShadowAnimation::DelayedSteps(float delay) {
  co_await Seconds(delay);
  PlaySound(FMODAudioManager::FMODSoundEvent::WalkBy);
}

Co TavernShadowAnimation::CoBob() {
  for (;;) {
    const float beat = Chance::Range(0.5f, 0.8f);
    for (const float height : {-50.0f, 0.0f}) {
      TweenLocalY(object, height, beat)->SetEase(Ease::InOutSine);
      co_await Seconds(beat);
    }
  }
}
