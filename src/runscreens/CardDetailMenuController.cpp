/*
 * Shows a card large over a darkened screen and takes it away again. Display puts the menu into
 * the canvas, dresses the card and starts the tweens without waiting for them. The close button
 * leads to Close, which starts CoEnd, and that destroys the whole menu object once the card has
 * shrunk.
 */
#include "runscreens/CardDetailMenuController.h"

#include "board/Card.h"
#include "cards/CardUI.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/touch/Button.h"
#include "run/RunAccess.h"

DESCRIBE(CardDetailMenuController, cardToDisplay, overlay, closeButton, scale)

void CardDetailMenuController::Display(Held<CardData> cardData,
                                       UnlockedSpellCardVariantData::CardVariant cardVariant,
                                       CardData::CardType cardType, bool canShowLegendarySkin) {
  object->name = "CardDetailMenu";
  object->SetParent(FindByTag("UICanvas"), false);
  object->SetLocalPosition({});
  closeButton->onClick.Join(this, [this] { Close(); });

  const Ref<CardUI> view = cardToDisplay->cardUI;
  cardToDisplay->Setup(cardData, false);
  // These three come after Setup, so that they change the card it has laid out. With CardType none
  // the picture stays as Setup left it.
  if (cardType != CardType::none)
    view->cardImage->SetSprite(CardUI::LoadSpriteWithName(NameOf(cardType), "Card/"));
  if (cardData->cardClass == CardClass::spell) view->SetVariant(cardVariant);
  if (cardData->cardClass == CardClass::hero && canShowLegendarySkin) view->SetLegendaryPlayer();

  const Ref<SceneObject> shown = cardToDisplay->object;
  // Card and overlay start from zero, and the tweens below raise them to scale and 0.6.
  shown->SetLocalScale(0);
  overlay->SetAlpha(0);
  TweenFade(overlay, 0.6f, 0.3f)->SetEase(Ease::OutSine);
  TweenScale(shown, scale, 0.5f)->SetEase(Ease::OutBack);
  TweenLocalAngles(shown, {0, 0, Chance::Range(-3, 3)}, 0.5f)->SetEase(Ease::OutBack);
}

void CardDetailMenuController::Close() {
  // The end takes about 0.6 seconds, and another tap in that time would start CoEnd again.
  closeButton->SetInteractable(false);
  Start(this, CoEnd());
}

Co CardDetailMenuController::CoEnd() {
  TweenFade(overlay, 0, 0.3f);
  // The fade isn't awaited itself; 0.31 seconds let its 0.3 run out before the card shrinks.
  co_await Seconds(0.31f);
  PlaySound(SoundName::CardMoves);
  co_await TweenScale(cardToDisplay->object, 0, 0.3f)->SetEase(Ease::InOutSine);
  Destroy(object);
}
