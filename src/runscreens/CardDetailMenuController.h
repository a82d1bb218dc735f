#pragma once
#include "board/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Button;
class Card;
class Image;

// Shows one card enlarged over the dimmed screen until the player taps. Nobody waits for it. In this first
// form without shine and particles.
class CardDetailMenuController : public Component {
 public:
  Ref<Card> cardToDisplay;
  Ref<Image> overlay;
  Ref<Button> closeButton;
  Vector3 scale{1.8f, 1.8f, 1.8f};

  void Display(Held<CardData> cardData, UnlockedSpellCardVariantData::CardVariant cardVariant,
               CardData::CardType cardType, bool canShowLegendarySkin);
  void Close();
  FIELDS(CardDetailMenuController)

 private:
  Co CoEnd();
};
