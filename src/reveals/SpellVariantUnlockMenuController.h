#pragma once
#include "app/Reveal.h"
#include "playerdata/ShopOfferData.h"

class Card;
class Particles;

// Presents a spell card in the new shine that the player has just bought. It only shows.
class SpellVariantUnlockMenuController : public Reveal {
 public:
  Held<SpellVariantOfferData> spellVariantOfferData;
  Ref<Card> spellCard;
  Ref<SceneObject> AnchorCenter;
  Ref<Particles> heroParticle;

  void Display(Held<SpellVariantOfferData> spellVariantOfferData);
  void Open() override;
  FIELDS(SpellVariantUnlockMenuController)

 private:
  Co CoCanEnd();
};
