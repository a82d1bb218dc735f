#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Button;
class Card;
class Image;
class Text;

// Shows one card enlarged, in its own light, until the player taps. Nobody waits for it.
class CardDetailMenuController : public Component {
 public:
  Ref<Card> cardToDisplay;
  Ref<Image> overlay, shine, band;
  Ref<Text> closeText;
  Ref<Button> closeButton;
  Vector3 scale{1.8f, 1.8f, 1.8f};
  Template UiParticlePrefab{"UIParticleCardDetail"};
  bool isDone = false;

  // A card type names the picture that it shows instead of its own; `none` leaves it.
  void Display(Held<CardData> cardData, UnlockedSpellCardVariantData::CardVariant cardVariant,
               CardData::CardType cardType, bool canShowLegendarySkin);
  void Close();
  FIELDS(CardDetailMenuController)

 private:
  void Dress(const CardData& cardData, UnlockedSpellCardVariantData::CardVariant cardVariant,
             CardData::CardType cardType, bool canShowLegendarySkin);
  void DressHero(HeroData::HeroName hero, bool canShowLegendarySkin);
  void DisplayParticle();
  void DisplayShine();
  Co CoEnd();
};
