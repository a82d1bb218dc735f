#pragma once
#include "app/Reveal.h"
#include "gamedata/CardData.h"
#include "gamedata/HeroData.h"

class Card;
class CardPack;

// Shows a new spell, or a hero's own picture of a sword or shield, in a pack that the player tears open.
class CardUnlockMenuController : public Reveal {
 public:
  FIELDS(CardUnlockMenuController, Reveal)
  FIELD(Ref<Card>, spellCard);
  FIELD(Ref<CardPack>, packUI);
  int openTaps = 4;  // until it opens
  CardAbility::CardName spellCardName = CardAbility::CardName::none;

  void Display(CardAbility::CardName spellCardName);  // also unlocks it, if nobody has yet
  void Display(CardData::CardClass customCardType, Held<HeroData> heroData);  // the caller unlocks it
  void Open() override;

 private:
  void Setup();
  Co CoOpen();
};
