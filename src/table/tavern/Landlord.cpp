/*
 * Moves the landlord by a few shared values. CoWork decides where he looks and whether he wipes,
 * CoBlink and CoLaugh switch his lids and face, and OnUpdate lets `look` and `effort` follow those
 * aims. Every frame the parts are placed anew from the homes stored in OnStarted, so the swaying
 * never adds up.
 */
#include "table/tavern/Landlord.h"

#include <algorithm>
#include <cmath>

#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/App.h"

DESCRIBE(Landlord)

namespace {

constexpr Vector2 atTheMug{0.1f, -1}, atThePlayer{0, -0.1f};

// Swings between -1 and 1, `perSecond` times a second: at 0.28 one breath takes about 3.6 seconds.
float Wave(double perSecond) { return float(std::sin(Clock::Seconds() * perSecond * 2 * M_PI)); }

// Comes nearer by the same part in the same time, whatever the frame rate.
float Nearer(float perSecond) { return 1 - std::exp(-perSecond * Clock::FrameTime()); }

}  // namespace

void Landlord::OnStarted() {
  headHome = head->AnchoredPosition();
  pupilsHome = pupils->AnchoredPosition();
  browsHome = brows->AnchoredPosition();
  ragHome = ragHand->AnchoredPosition();
  if (!App::IsDrawing()) return;
  Start(this, CoWork());
  Start(this, CoBlink());
}

// ---------------------------------------------------------------- what he does

Co Landlord::CoWork() {
  gaze = atThePlayer;  // who comes in is looked at first
  co_await Seconds(2.5f);
  for (;;) {
    gaze = atTheMug;
    isWiping = true;
    co_await Seconds(Chance::Range(2.5f, 5.0f));
    isWiping = Chance::Fraction() < 0.4f;  // or he goes on wiping while he looks
    gaze = Chance::Fraction() < 0.3f ? Vector2{Chance::Fraction() < 0.5f ? -1.0f : 1.0f, 0.2f} : atThePlayer;
    co_await Seconds(Chance::Range(1.5f, 3.5f));
  }
}

Co Landlord::CoBlink() {
  for (;;) {
    co_await Seconds(Chance::Range(1.8f, 5.0f));
    // About one blink in five is a double one.
    for (int times = Chance::Fraction() < 0.2f ? 2 : 1; times > 0; --times) {
      lids->SetActive(true);
      co_await Seconds(0.11f);
      // Not simply off: the laughing face needs the lids, and a blink that ends during a laugh
      // must leave them.
      lids->SetActive(isLaughing);
      co_await Seconds(0.12f);
    }
  }
}

void Landlord::OnPointerClick(const PointerEvent&) {
  // A second laugh at the same time would be cut short when the first one puts the plain face
  // back.
  if (!isLaughing) Start(this, CoLaugh());
}

Co Landlord::CoLaugh() {
  ShowFace(true);
  Held<SoundInstance> sound;
  if (FMODAudioManager::Instance)
    sound = FMODAudioManager::Instance->PlaySoundEvent(FMODAudioManager::FMODSoundEvent::DadorLaugh, false);
  co_await Seconds(sound ? sound->Length() : 1.5f);
  ShowFace(false);
}

void Landlord::ShowFace(bool laughs) {
  isLaughing = laughs;
  laugh->SetActive(laughs);
  mouth->SetActive(!laughs);
  lids->SetActive(laughs);
}

// ---------------------------------------------------------------- how he moves

Vector2 Landlord::WhereToLook() const {
  if (!Pointer::IsDown()) return gaze;
  const Vector2 to = Pointer::Position() - Screen::FromWorld(pupils->Position());
  // From 260 away the length is 1, nearer it falls with the distance: 130 gives 0.5. The lower
  // limit also keeps a finger right on the pupils from dividing by zero.
  return to / std::max(to.Length(), 260.0f);
}

void Landlord::OnUpdate() {
  // At 60 frames a second each frame closes about 14 percent of the gap.
  look = Lerp(look, WhereToLook(), Nearer(9));
  // A laugh brings the hands to rest but leaves `isWiping` alone, so he takes up his work again
  // afterwards.
  effort = Lerp(effort, isWiping && !isLaughing ? 1 : 0, Nearer(6));
  // Without its sign the wave only pushes upwards, and twice as often: 5.2 times a second.
  const float breath = Wave(0.28), shake = isLaughing ? std::abs(Wave(2.6)) : 0;

  body->SetLocalScale({1, 1 + 0.008f * breath + 0.02f * shake, 1});
  head->SetAnchoredPosition(headHome + Vector2{0, 2.5f * breath + 12 * shake});
  head->SetLocalAngles({0, 0, -3 * look.x + 1.2f * Wave(0.11) + (isLaughing ? 3 * Wave(1.3) : 0)});
  pupils->SetAnchoredPosition(pupilsHome + Vector2{11 * look.x, 9 * look.y});
  brows->SetAnchoredPosition(browsHome + Vector2{0, isLaughing ? 12 : 5 * look.y});
  mugHand->SetLocalAngles({0, 0, 1.5f * effort * Wave(0.8)});
  // Up and down goes twice as fast as sideways, so the rag draws a lying eight.
  ragHand->SetAnchoredPosition(ragHome + Vector2{9 * effort * Wave(1.6), 7 * effort * Wave(3.2)});
}
