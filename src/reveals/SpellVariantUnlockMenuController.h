#pragma once
#include "app/Reveal.h"
#include "playerdata/ShopOfferData.h"

class Card;
class Particles;

// Presents a spell card in the new shine that the player has just bought. It only shows.
class SpellVariantUnlockMenuController : public Reveal {
 public:
  FIELDS(SpellVariantUnlockMenuController, Reveal)
  Held<SpellVariantOfferData> spellVariantOfferData;
  FIELD(Ref<Card>, spellCard);
  FIELD(Ref<SceneObject>, AnchorCenter);
  FIELD(Ref<Particles>, heroParticle);

  void Display(Held<SpellVariantOfferData> spellVariantOfferData);
  void Open() override;

 private:
  Co CoCanEnd();
};
