/*
 * Plays what a card does over time: the flip, the lift while it is dragged, the glide into a slot,
 * and the ways it fades or dissolves. A coroutine here starts several tweens side by side and then
 * waits on the last of them or by the clock, so the waits have to match the lengths above them.
 * The dissolves run on the materials of the images and leave them spent; OnTaken makes the card
 * presentable again. Position, angles and scale of one object are shared by all these methods, so
 * tweens still running from one can disturb the next.
 */
#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/text/Text.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/cards/Dissolve.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

constexpr const char *spellGlow = "2FCDFF", *ashGlow = "5E2422";

void SetOff(const Ref<Image>& image) { image->object->SetActive(false); }

// Empty references in the list are skipped. The fades run on by themselves: a caller that needs
// them finished has to wait as long as they last.
template <class T>
void Fade(std::initializer_list<Ref<T>> graphics, float alpha, float seconds) {
  for (const Ref<T>& graphic : graphics)
    if (graphic) TweenFade(graphic, alpha, seconds)->SetEase(Ease::OutSine);
}

// The color goes into the material the image holds at this moment, so one that is given afterwards
// comes without it.
void SetGlow(std::initializer_list<Ref<Image>> images, Color color) {
  for (const Ref<Image>& image : images)
    if (const Held<Material> material = image->GetMaterial()) material->SetColor("_Color", color);
}

void GiveCopy(const Ref<Image>& image, const Held<Material>& from) {
  image->SetMaterial(from ? from->Copy() : nullptr);
}

}  // namespace

// ---------------------------------------------------------------- the flip

Co CardUI::CoToggleCardSide(bool isFront, float speedMult, float baseDuration, bool isDrawnFromGaze) {
  // A second call to turn it up ends at once: it neither waits for the running flip nor calls
  // CoWhenTurned again.
  if (isFront && isTurningUp) co_return;
  isTurningUp = isFront;
  // Zero or less would make the lengths below infinite or negative.
  if (speedMult <= 0) speedMult = 1;
  // Each half takes this long. With baseDuration 0.2 and speedMult 2 a half lasts 0.1 and each
  // pause 0.01, so the whole flip takes 0.22 seconds.
  const float seconds = baseDuration / speedMult, pause = 0.02f / speedMult, lift = 0.1f;
  const Ref<SceneObject> shadow = cardShadow->object;
  PlaySound(SoundName::CardFlip);
  // Asked before StopTweens, which ends the glide as well; LieIn then starts a new one from where
  // the card is now.
  const bool isGliding = glide && !glide->IsOver();
  StopTweens(object);
  StopTweens(shadow);
  if (isGliding) LieIn(object->Parent());  // it turns on its way

  const float tilt = float(isFront ? Chance::Range(3, 10) : Chance::Range(-3, -10));
  TweenLocalMoveBy(object, {0, lift}, seconds)->SetEase(Ease::InOutSine);
  TweenLocalY(shadow, shadow->LocalPosition().y - lift, seconds)->SetEase(Ease::InOutSine);
  TweenScale(object, {0, 1.05f, 1.05f}, seconds)->SetEase(Ease::InOutSine);
  TweenScale(shadow, {0, 1.05f, 1.05f}, seconds)->SetEase(Ease::InSine);
  co_await TweenLocalAngles(object, {0, 0, tilt}, seconds)->SetEase(Ease::InSine);
  co_await Seconds(pause);

  // The width has shrunk to 0 by now, so nobody sees the sides change. The parameter means hidden,
  // hence the negation.
  ToggleCardSide(!isFront);
  TweenLocalMoveBy(object, {0, -lift}, seconds)->SetEase(Ease::InOutSine);
  TweenLocalY(shadow, shadow->LocalPosition().y + lift, seconds)->SetEase(Ease::InOutSine);
  TweenScale(shadow, 1, seconds)->SetEase(Ease::OutSine);
  TweenScale(object, 1, seconds)->SetEase(Ease::InOutSine);
  co_await TweenLocalAngles(object, {}, seconds)->SetEase(Ease::InOutSine);
  co_await Seconds(pause);
  shadow->SetParent(object);
  // Cleared before the card reacts, so that what follows from the turn may flip it again. The
  // caller goes on when the card has finished reacting.
  isTurningUp = false;
  co_await card->CoWhenTurned(isFront, isDrawnFromGaze);
}

// At rest the scale is 1 and the shadow lies at (5, -5), the same place SetupUI gives it.
void CardUI::ToggleDrag(bool isActive, bool isTurning) {
  const Ease ease = isActive ? Ease::OutBack : Ease::InOutSine;
  TweenScale(object, isActive ? 1.1f : 1.0f, 0.2f)->SetEase(ease);
  if (isTurning) TweenLocalAngles(object, {0, 0, float(Chance::Range(-3, 3))}, 0.2f)->SetEase(ease);
  TweenLocalPosition(cardShadow->object, isActive ? Vector3(20, -20) : Vector3(5, -5), 0.2f)->SetEase(ease);
}

void CardUI::LieIn(Ref<SceneObject> slot) {
  // A glide to the same slot is left to finish; a new one would start its 0.2 seconds again.
  if (glide && !glide->IsOver() && object->Parent() == slot) return;
  // Must be asked before SetParent, for it depends on where the card hangs now.
  const bool isSeen = App::IsDrawing() && object->IsBelow(*Game().CanvasUI->object);
  object->SetParent(slot);
  // With the slot as parent, the local position is the way still to go. Less than 1 isn't worth a
  // glide.
  if (!isSeen || object->LocalPosition().Length() < 1) return object->SetLocalPosition({});
  // The start is read when the tween asks for its step. If the card gets another parent on the
  // way, the steps leave its position alone and don't pull it toward the wrong slot.
  glide = Tween::Custom(object, 0.2f, [object = object, slot]() -> Tween::Step {
            return [object, slot, from = object->LocalPosition()](float part) {
              if (object->Parent() == slot) object->SetLocalPosition(Lerp(from, {}, part));
            };
          })->SetEase(Ease::InOutSine);
}

// ---------------------------------------------------------------- leaving

Co CardUI::CoFadeOutCard(float duration) {
  SetOff(cardGoldUnderlay);
  SetOff(cardHealthUnderlay);
  PlaySound(SoundName::CardMoves);
  // The movement outlasts the wait by half a second: with duration 1 the caller goes on after 1
  // second, while the card drifts until 1.5.
  TweenLocalPosition(object, object->LocalPosition() + Vector3(0, 100), duration + 0.5f)
      ->SetEase(Ease::OutSine);
  TweenLocalAngles(object, {0, 0, float(Chance::Range(-5, 5))}, duration + 0.5f)->SetEase(Ease::OutSine);
  Fade({cardBack, cardBg, cardShadow, cardImage, cardOverlay, cardStatusIcon, cardImageHero, cardBossBorder,
        legendaryHeroOverlay, legendaryHeroBg},
       0, duration);
  Fade({valueText, healthText, iconText, goldText, cardNameText}, 0, duration);
  co_await Seconds(duration);
}

// Nobody waits for this rise, which takes seconds longer than the dissolves. It goes on until
// something stops the object's tweens.
void CardUI::DriftUp() {
  const float height = object->LocalPosition().y + float(Chance::Range(50, 150));
  TweenLocalY(object, height, float(Chance::Range(3, 8)))->SetEase(Ease::OutSine);
  TweenLocalAngles(object, {0, 0, float(Chance::Range(-5, 5))}, 0.2f)->SetEase(Ease::OutSine);
}

void CardUI::FadeTexts(float seconds) {
  SetOff(cardGoldUnderlay);
  SetOff(cardHealthUnderlay);
  Fade({valueText, healthText, iconText, goldText, cardNameText}, 0, seconds);
  Fade({cardOverlay, cardStatusIcon}, 0, seconds);
}

void CardUI::DissolveFace() {
  FadeTexts(1);
  GiveCopy(cardShadow, normalDissolveMat);
  const Dissolve dissolve(1, 0, Ease::InOutSine);
  dissolve.Run(cardImage, 1.3f);
  dissolve.Run(cardBg, 1.5f);
  dissolve.Run(cardShadow, 1.2f, 0.5f);
}

Co CardUI::CoDissolveSpell() {
  DriftUp();
  Game().CreateUIParticle("UISpellCardDissolvePart", object->Position());
  Game().ShakeScreen(15, 0.2f);
  FadeTexts();
  SetGlow({cardBg, cardImage, cardShadow}, TextUtility::HexToColor(spellGlow));
  const Dissolve dissolve(1, 0, Ease::OutSine);
  dissolve.Run(cardBg, 0.55f);
  dissolve.Run(cardImage, 0.35f);
  GiveCopy(cardShadow, normalDissolveMat);
  dissolve.Run(cardShadow, 0.25f, 0.1f);
  // As long as the background needs, the slowest of the dissolves above.
  co_await Seconds(0.55f);
}

Co CardUI::CoResolveSpell() {
  const Ref<PlayerCardSlot> slot = card->currentPlayerCardSlot;
  if (slot && (!slot->currentCard || slot->currentCard == card)) {  // or it would hide what it has struck
    // A rise left over from DriftUp would carry the card away from the slot again.
    StopTweens(object);
    object->SetPosition(slot->cardSlot->Position());
  }
  SetOff(cardGoldUnderlay);
  SetOff(cardHealthUnderlay);
  Fade({cardOverlay}, 0, 0.5f);
  Fade({valueText, iconText, cardNameText}, 1, 0.5f);
  SetGlow({cardBg, cardImage, cardShadow}, TextUtility::HexToColor(spellGlow));
  const Dissolve resolve(0, 1, Ease::OutSine);
  resolve.Run(cardBg, 0.55f);
  resolve.Run(cardImage, 0.35f);
  resolve.Run(cardShadow, 0.25f, 0.1f);
  co_await Seconds(0.75f);
  // The order matters: OnTaken puts the plain material on the images, and the check then gives the
  // spell its own variant back.
  OnTaken();
  CheckSpellCardVariant(false);
}

// Whoever lets it dissolve takes it away; a hero's card stays, and is asked for his health.
Co CardUI::CoDissolveCard() {
  const bool isHero = card->cardClass == CardClass::hero;
  PlaySound(SoundName::CardDissapear);
  TweenLocalPosition(object, object->LocalPosition() + Vector3(0, 50), 0.2f)->SetEase(Ease::OutSine);
  Game().CreateUIParticle(isHero ? "UIPlayerCardDissolvePart" : "UICardDissolvePart", object->Position());
  DriftUp();
  const Color glow =
      TextUtility::HexToColor(isHero || card->cardClass == CardClass::spell ? spellGlow : ashGlow)
          .WithAlpha(0);
  const Dissolve dissolve(1, 0, Ease::InOutSine);
  // Face down, the back burns and the face is switched off, so that nothing shows through. Face
  // up, the texts fade and the picture burns with the background.
  if (card->isHidden) {
    SetOff(cardImage);
    for (const Ref<Text>& text : cardTexts) text->object->SetActive(false);
    GiveCopy(cardShadow, normalDissolveMat);
    GiveCopy(cardBack, normalDissolveMat);
    SetGlow({cardShadow, cardBack}, glow);
    dissolve.Run(cardBack, 1.5f);
  } else {
    FadeTexts();
    GiveCopy(cardShadow, normalDissolveMat);
    SetGlow({cardBg, cardShadow}, glow);
    // The dissolve runs on cardImage, but a hero is drawn on cardImageHero. This comes before the
    // glow because it may give cardImage a new material.
    if (isHero) ShowHeroOnCardImage();
    if (card->isBoss()) {
      GiveCopy(cardBossBorder, normalDissolveMat);
      dissolve.Run(cardBossBorder, 1.3f);
    }
    SetGlow({cardImage}, glow);
    dissolve.Run(cardImage, 1.3f);
    dissolve.Run(cardBg, 1.5f);
  }
  dissolve.Run(cardShadow, 1.2f, 0.5f);
  co_await Seconds(1.5f);
  // The drift still runs after 1.5 seconds and would go on moving the card from its new place.
  StopTweens(object);
  object->SetPosition({5000, 5000});
}

void CardUI::ShowHeroOnCardImage() {
  cardImage->object->SetActive(true);
  for (const Ref<Image>& image : {cardImageHero, legendaryHeroOverlay, legendaryHeroBg}) SetOff(image);
  cardImage->SetSprite(cardImageHero->GetSprite());
  const Held<HeroData> hero = card->cardData->heroData;
  if (hero && Player().CheckIfLegendaryHeroIsActive(hero->heroName)) GiveCopy(cardImage, legendaryPlayerMat);
  // Called after the sprite is taken: it can put the undamaged picture on cardImageHero, while
  // cardImage keeps the one the player saw last.
  SetDamageDisplay(0);
}
