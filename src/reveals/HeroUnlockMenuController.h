#pragma once
#include "app/Reveal.h"
#include "gamedata/HeroData.h"

class Card;
class CardPack;
class ItemBag;
class Particles;

// Presents a hero who has just come to the player: first himself with his name and his tune, then his own
// spell in its pack, then his own item in its bag. It only shows: its caller has granted all of it.
class HeroUnlockMenuController : public Reveal {
 public:
  FIELDS(HeroUnlockMenuController, Reveal)
  ENUM(UnlockPhase, hero, card, item)

  FIELD(Ref<SceneObject>, heroPackUI);
  FIELD(Ref<Image>, heroImage);
  FIELD(Ref<Particles>, heroParticle);
  FIELD(Ref<CardPack>, cardPackUI);
  FIELD(Ref<Card>, spellCard);
  FIELD(Ref<ItemBag>, itemPackUI);
  Held<HeroData> heroData;
  UnlockPhase currentUnlockPhase = UnlockPhase::hero;
  int openTaps = 3;  // until the pack or the bag opens

  void Display(Held<HeroData> heroData);
  void Open() override;  // `isOpened` is true from the spell's pack on

 private:
  void DisplayHero();
  void RemoveHero();
  void SetupCardPackUI();
  void TapCardPack();
  void RemoveCard();
  void SetupItemPackUI();
  void TapItemPack();
  Co CoOpenCardPack();
  Co CoOpenItemPack();
};
