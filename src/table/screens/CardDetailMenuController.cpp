/*
 * Brings up one card enlarged over a dimmed screen and takes it away again. Display puts card,
 * shine and overlay at their hidden start, sets the card up, has Dress and DressHero change its
 * look and then starts the opening tweens without waiting for them. Close starts CoEnd, which
 * plays the way out in two steps and destroys the object.
 */
#include "table/screens/CardDetailMenuController.h"

#include "app/AndroidBackButtonController.h"
#include "app/FMODAudioManager.h"
#include "app/UIUtility.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Unlocks.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/RunAccess.h"

DESCRIBE(CardDetailMenuController)

void CardDetailMenuController::Display(Held<CardData> cardData,
                                       UnlockedSpellCardVariantData::CardVariant cardVariant,
                                       CardType cardType, bool canShowLegendarySkin) {
  UIUtility::HangUp(object, "CardDetailMenu");
  closeButton->onClick.Join(this, [this] { Close(); });
  AndroidBackButtonController::Add(object, closeButton);

  const Ref<SceneObject> shown = cardToDisplay->object;
  shown->SetLocalScale(0);
  shine->object->SetLocalScale(0);
  overlay->SetAlpha(0);
  cardToDisplay->Setup(cardData, false);
  // After the card's Setup, so that the picture and variant chosen here have the last word.
  Dress(*cardData, cardVariant, cardType, canShowLegendarySkin);

  TweenFade(overlay, 0.6f, 0.3f)->SetEase(Ease::OutSine);
  TweenScale(shown, scale, 0.5f)->SetEase(Ease::OutBack);
  TweenLocalAngles(shown, {0, 0, float(Chance::Range(-3, 3))}, 0.5f)->SetEase(Ease::OutBack);
  DisplayParticle();
  DisplayShine();
}

void CardDetailMenuController::Dress(const CardData& cardData,
                                     UnlockedSpellCardVariantData::CardVariant cardVariant, CardType cardType,
                                     bool canShowLegendarySkin) {
  const Ref<CardUI> view = cardToDisplay->cardUI;
  if (cardType != CardType::none)
    view->cardImage->SetSprite(CardUI::LoadSpriteWithName(NameOf(cardType), "Card/"));
  // A variant is applied to spells alone; for other classes the argument has no effect.
  if (cardData.cardClass == CardClass::spell) view->SetVariant(cardVariant);
  if (cardData.cardClass == CardClass::hero && cardData.heroData)
    DressHero(cardData.heroData->heroName, canShowLegendarySkin);
}

// A portrait: without wounds, gold and health.
void CardDetailMenuController::DressHero(HeroName hero, bool canShowLegendarySkin) {
  const Ref<CardUI> view = cardToDisplay->cardUI;
  view->cardImageHero->SetSprite(CardUI::LoadSpriteWithName(NameOf(hero), "Card/"));
  view->SetDamageDisplay(0);
  for (const Ref<SceneObject>& part : {view->cardGoldUnderlay->object, view->cardHealthUnderlay->object,
                                       view->healthText->object, view->goldText->object})
    part->SetActive(false);
  // There may be no progress for a hero, hence the test for null. The legendary look needs the
  // caller's leave and a skin that is both unlocked and switched on.
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero);
  if (canShowLegendarySkin && progress && progress->customHeroSkinUnlocked && progress->customHeroSkinActive)
    view->ForceLegendaryHero(hero);
}

void CardDetailMenuController::DisplayParticle() {
  const Ref<SceneObject> burst = Create(UiParticlePrefab, object);
  burst->SetLocalScale(1);
  burst->SetPosition({});
}

void CardDetailMenuController::DisplayShine() {
  // Runs for a second, twice as long as the card's own growth, so the light is still spreading
  // when the card has reached its size.
  TweenScale(shine->object, 4, 1)->SetEase(Ease::OutSine);
  TweenLocalAngles(shine->object, {0, 0, 45}, 1)->SetEase(Ease::OutSine);
}

void CardDetailMenuController::Close() {
  // Keeps a second tap on the button from starting CoEnd again while the first is running.
  closeButton->SetInteractable(false);
  Start(this, CoEnd());
}

Co CardDetailMenuController::CoEnd() {
  TweenFade(overlay, 0, 0.3f);
  TweenFade(shine, 0, 0.3f);
  TweenFade(band, 0, 0.3f);
  TweenFade(closeText, 0, 0.3f);
  const Ref<SceneObject> shown = cardToDisplay->object;
  TweenLocalY(shown, shown->LocalPosition().y + float(Chance::Range(10, 50)), 0.2f)->SetEase(Ease::OutSine);
  TweenLocalAngles(shown, {0, 0, float(Chance::Range(-2, 4))}, 0.1f)->SetEase(Ease::OutSine);
  // Just over the 0.3 seconds of the fades, so the surroundings are gone before the card starts to
  // shrink. The whole way out takes about 0.61 seconds.
  co_await Seconds(0.31f);
  PlaySound(SoundName::CardMoves);
  TweenScale(shown, 0, 0.3f)->SetEase(Ease::InOutSine);
  co_await Seconds(0.3f);
  isDone = true;
  Destroy(object);
}
