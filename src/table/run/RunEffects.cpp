/*
 * Shows short-lived effects over the table, most of them taken from a pool, placed on the canvas,
 * the drag anchor or a card, and then left to a coroutine or tween. When the pool has nothing to
 * give, the effect is dropped and the game goes on. CoDisplayFX plays the named clips: fxTable
 * adds sound, size and offset, and CoClearFX returns the clip later. Between calls the code
 * remembers the last floater's time and place and the running coin bounce.
 */
#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/scenes/MovieClip.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CoinAnimationController.h"
#include "table/cards/Floater.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "widgets/UIPackScatter.h"
#include "widgets/UIPathTrailController.h"

// What the run's rules let the player see: floaters, shakes, particles, clips and trails. None of it decides
// anything, so nothing happens while nobody looks. The gold's flight stands in RunGold.cpp.

void GameController::CreateFloater(Vector3 position, std::string text, Color colour) {
  if (!App::IsDrawing()) return;
  // The second number of a moment stands above the first.
  const bool isSecond =
      Clock::Now() - lastFloaterTime < Clock::ToMicros(0.1) && (position - lastFloaterPlace).Length() < 0.1f;
  lastFloaterTime = Clock::Now();
  // Stored before the lift. A second number at height 2 goes to 2.5, and a third that follows it
  // within a tenth of a second is compared with 2 and also goes to 2.5, not to 3.
  lastFloaterPlace = position;
  if (isSecond) position.y += 0.5f;
  const Ref<Floater> floater = Pool::Named("Game").Take<Floater>("Floater", CanvasUI->object);
  if (floater) Start(floater, floater->CoDisplay(std::move(text), position, colour));
}

void GameController::DisplayHighscoreFloater() {
  const Ref<SceneObject> floater = Create(resultFloater, FindByTag("UICanvas"));
  floater->SetLocalPosition({0, 0, 0});
  floater->SetLocalScale(1);
}

// The tween shakes only dummyRect, and each step copies its offset to all anchors, so they move as
// one. Offsets are added to originalPositions, never to the current place, so nothing drifts. That
// list needs an entry for each anchor.
void GameController::ShakeScreen(float magnitude, float duration) {
  if (!App::IsDrawing()) return;
  const auto place = [this](Vector2 offset) {
    for (int i = 0; i < shakeAnchors.Count(); ++i)
      shakeAnchors[i]->SetAnchoredPosition(originalPositions[i] + offset);
  };
  // A shake still running is stopped and its offset cleared, so that the new one starts from rest.
  StopTweens(dummyRect);
  dummyRect->SetAnchoredPosition({0, 0});
  TweenShakeAnchoredPosition(dummyRect, duration, {magnitude, 20, 90, true})
      ->OnStep([this, place](float) { place(dummyRect->AnchoredPosition()); })
      ->OnDone([place] {
        place({0, 0});
      });
}

void GameController::CreateCoinAnimation(int amount) {
  Log(Format("Create {0} coins.", {std::to_string(amount)}));
  for (int i = 0; i < amount; ++i) {
    const Ref<CoinAnimationController> coin =
        Pool::Named("Game").Take<CoinAnimationController>("CoinAnimation", CanvasUI->object);
    // An empty pool ends the whole loop, so fewer coins than asked for may fly.
    if (!coin) return;
    Start(coin, coin->CoDisplay());
    // The 600 are canvas units, while Position is in the world, hence the division.
    CreateUIParticle("UIParticleTreasureSpark",
                     coin->object->Position() + Vector3(0, 600 / SceneObject::canvasUnitsPerWorldUnit));
  }
}

void GameController::CreateUIParticle(const std::string& name, Vector3 position) {
  if (!App::IsDrawing()) return;
  const bool isBehindDraggedCard = name == "UIParticleCardPickUp";
  const Ref<SceneObject> particle =
      Pool::Named("Game").Take(name, isBehindDraggedCard ? dragAnchor : CanvasUI->object);
  if (!particle) return;
  // The pick-up particle shares the drag anchor with the card and goes first, to lie behind it.
  // Others go last, on top of the canvas.
  if (isBehindDraggedCard)
    particle->SetAsFirstSibling();
  else
    particle->SetAsLastSibling();
  particle->SetLocalScale(1);
  particle->SetPosition(position);
  if (name == "UISpellParticle" || name == "UIParticleCardDetail") Device::Vibrate(Device::Haptic::Medium);
}

// ---------------------------------------------------------------- bounces

namespace {
// The scale goes back to 1 before the shake, so that a bounce broken off halfway doesn't become
// the size the next one starts from. Where nothing is drawn the handle is empty, and callers that
// keep it must test it.
Held<Tween> BounceCard(const Ref<SceneObject>& card, float seconds, float strength) {
  card->SetLocalScale(1);
  if (!App::IsDrawing()) return {};
  return TweenShakeScale(card, seconds, {strength, 10, 90, true})->SetEase(Ease::OutBounce)->OnDone([card] {
    card->SetLocalScale(1);
  });
}
}  // namespace

void GameController::DisplayCardBounceAnimation(Ref<Card> targetcard, float speedMult) {
  // A higher speedMult shortens the bounce: 1 gives 0.3 seconds, 2 gives 0.15. It must not be 0.
  BounceCard(targetcard->object, 0.3f / speedMult, 0.3f);
}

// They come one upon the other. Whatever else moves the card goes on.
void GameController::DisplayCardBounceAnimationForCoins(Ref<Card> targetcard) {
  // Stopped first, so that the old tween can't go on changing the scale BounceCard has just reset.
  if (coinBounce) coinBounce->Stop();
  coinBounce = BounceCard(targetcard->object, 0.1f, 0.1f);
}

// ---------------------------------------------------------------- clips

namespace {

// The defaults mean "nothing special": no sound, the caller's scale, no child part, no rise, and
// no overlapping sound.
struct Fx {
  const char* name;
  SoundName sound = SoundName::none;
  float scale = 0;              // in place of the caller's
  const char* child = nullptr;  // the part that plays while the rest stands
  float rise = 0;               // in the world
  bool mayOverlap = false;
};

// A row needs only its name and sound; the rest follows in the order of the fields.
// CREATE_NEW_CARD_FX spells out scale 1, no child and rise 0 just to reach mayOverlap.
constexpr Fx fxTable[] = {
    {"ADD_STICKER_FX", SoundName::AddStickerFx},
    {"COPY_CARD_FX", SoundName::CopyCardFx},
    {"CREATE_NEW_CARD_FX", SoundName::CreateNewCardFx, 1, nullptr, 0, true},
    {"DEAL_DAMAGE_FX", SoundName::DealDamageFx},
    {"DESTROY_CARD_FX", SoundName::DestroyCardFx, 0.75f},
    {"DRAW_CARD_FX", SoundName::DrawCardFx},
    {"GAIN_HEALTH_FX", SoundName::GainHealthFx, 0.75f, "heart"},
    {"INCREASE_CARD_VALUE_FX", SoundName::IncreaseCardValueFx, 2},
    {"REDUCE_CARD_VALUE_FX", SoundName::ReduceCardValueFx, 0.75f},
    {"RESET_ITEM_COOLDOWN_FX", SoundName::ResetItemCooldownFx, 0.75f, nullptr, 0.5f},
    {"REVEAL_CARD_FX", SoundName::RevealCardFx, 0.75f},
    {"SHUFFLE_BACK_CARD_FX", SoundName::ShuffleBackCardFx},
    {"SWAP_CARD_VALUE_FX", SoundName::SwapCardValueFx, 1.5f},
    {"TRANSFORM_CARD_FX", SoundName::TransformCardFx, 1.5f},
    {"AIM_FX", SoundName::RangerSpellFx},
    {"AMBUSH_FX", SoundName::AsassinSpellFx},
    {"BASH_FX", SoundName::DwarfSpellFx},
    {"BLADES_FX", SoundName::FroggoSpellFx},
    {"BLOODGOLD_FX", SoundName::ImpSpellFx},
    {"INTIMIDATE_FX", SoundName::CaptainSpellFx},
    {"PIKE_FX", SoundName::CaptainPikeFx, 0, nullptr, 0, true},
    {"MEDITATE_FX", SoundName::MonkSpellFx},
    {"PICKPOCKET_FX", SoundName::MagpieSpellFx},
    {"CLAW_FX", SoundName::MonsterClaw},
    {"MASK_FX", SoundName::none, 0, "maskClip"},
};

Fx FxNamed(const std::string& name) {
  for (const Fx& fx : fxTable)
    if (name == fx.name) return fx;
  // A clip without a row still plays, silently and at the caller's scale.
  return {""};
}

}  // namespace

// Returns about a frame after the clip has started, not when it ends. A caller that wants the
// player to see it through must wait by itself.
Co GameController::CoDisplayFX(std::string fxNameString, Vector3 position, Vector3 scale, bool flipX,
                               Ref<Card> targetCard) {
  if (!App::IsDrawing()) co_return;
  const Ref<SceneObject> clip = Pool::Named("FXPool").Take(fxNameString, dragAnchor);
  if (!clip) {
    Log("NOT IN POOL: " + fxNameString);
    co_return;
  }
  const Fx fx = FxNamed(fxNameString);
  // A scale in the table replaces the caller's altogether, flipX included. Otherwise a negative x
  // mirrors the clip: scale 1 with flipX becomes -1, 1, 1.
  if (fx.scale > 0)
    clip->SetLocalScale(fx.scale);
  else
    clip->SetLocalScale({flipX ? -scale.x : scale.x, scale.y, scale.z});
  // The rise is added to the place given: RESET_ITEM_COOLDOWN_FX stands 0.5 above it.
  clip->SetPosition(position + Vector3(0, fx.rise));
  if (fxNameString == "CREATE_NEW_CARD_FX") Start(this, CoCreatePackRipFx(targetCard));

  const Ref<MovieClip> movie = clip->Get<MovieClip>();
  if (fx.child) {
    movie->GoToAndStop(1);
    if (const Ref<MovieClip> child = movie->ChildClip(fx.child)) child->GoToAndPlay(1);
  }
  movie->GoToAndPlay(1);
  co_await FrameEnd();
  if (fx.sound != SoundName::none && FMODAudioManager::Instance)
    FMODAudioManager::Instance->PlaySoundEvent(fx.sound, fx.mayOverlap);
  // Runs by itself, so the caller doesn't wait for the clean-up.
  Start(this, CoClearFX(clip));
  co_await NextFrame();
}

Co GameController::CoClearFX(Ref<SceneObject> FxClip) {
  // Counted from the start of the clip, whatever its length, so a new clip has to be over within 3
  // seconds.
  co_await Seconds(3);
  Pool::GiveBack(FxClip);
}

Co GameController::CoCreatePackRipFx(Ref<Card> targetCard) {
  // Both the card and its object are looked at only after this wait, since the table may have
  // changed meanwhile.
  co_await Seconds(0.9f);
  if (!targetCard || !targetCard->object->IsActive()) co_return;  // already gone again
  const Ref<SceneObject> card = targetCard->object;
  const auto create = [&](const Template& half) {
    const Ref<UIPackScatter> scatter = Create<UIPackScatter>(half, card->Parent());
    scatter->object->SetLocalScale(1);
    scatter->object->SetPosition(card->Position());
    return scatter;
  };
  const Ref<UIPackScatter> front = create(packScatterFront), back = create(packScatterBack);
  // Puts the card between the halves. If it is at index 4, the back takes 4 and pushes it to 5;
  // the index is then read again, and the front goes to 6.
  back->object->SetSiblingIndex(card->SiblingIndex());
  front->object->SetSiblingIndex(card->SiblingIndex() + 1);
  front->Play();
  back->Play();
}

Co GameController::CoDisplayWaterAnim() {
  if (!App::IsDrawing()) co_return;
  // A child of the hero's card, so it moves with the card, and the zero position below is the
  // card's own.
  const Ref<SceneObject> water =
      Pool::Named("FXPool").Take("RefreshWaterAnim", boardController->heroCard->object);
  if (!water) co_return;
  water->SetLocalPosition({0, 0, 0});
  water->SetLocalScale(2);
  co_await NextFrame();
}

void GameController::DisplayTrail(Ref<SceneObject> start, Ref<SceneObject> end) {
  if (!App::IsDrawing() || !start || !end) return;
  const Ref<UIPathTrailController> trail =
      Pool::Named("FXPool").Take<UIPathTrailController>("PathTrail", CanvasUI->object);
  if (!trail) return;
  trail->object->SetLocalScale(1);
  trail->object->SetLocalZ(0);
  // The trail gets the positions of this moment and the two objects as well.
  Start(this, trail->CoMovePathBetweenUIPositions(start->Position(), end->Position(), start, end));
}
