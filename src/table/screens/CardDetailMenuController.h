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
  FIELDS(CardDetailMenuController)
  FIELD(Ref<Card>, cardToDisplay);
  FIELD(Ref<Image>, overlay, shine, band);
  FIELD(Ref<Text>, closeText);
  FIELD(Ref<Button>, closeButton);
  FIELD(Vector3, scale){1.8f, 1.8f, 1.8f};
  Template UiParticlePrefab{"UIParticleCardDetail"};
  bool isDone = false;

  // A card type names the picture that it shows instead of its own; `none` leaves it.
  void Display(Held<CardData> cardData, UnlockedSpellCardVariantData::CardVariant cardVariant,
               CardData::CardType cardType, bool canShowLegendarySkin);
  void Close();

 private:
  void Dress(const CardData& cardData, UnlockedSpellCardVariantData::CardVariant cardVariant,
             CardData::CardType cardType, bool canShowLegendarySkin);
  void DressHero(HeroData::HeroName hero, bool canShowLegendarySkin);
  void DisplayParticle();
  void DisplayShine();
  Co CoEnd();
};
