#pragma once
#include "gamedata/CardData.h"
#include "table/screens/DraftMenu.h"

// The player chooses a spell: one between two decks of a run, which its end then adds, or a whole set before
// a draft mode's deck, which goes to the hero at once.
class CardDraftMenuController : public DraftMenu {
 public:
  FIELDS(CardDraftMenuController, DraftMenu)
  List<Held<CardAbility>> alreadyDraftedCards;  // the row that is offered
  List<Held<CardAbility>> draftedSpells;

  void Select(Held<CardAbility> cardAbility);

 protected:
  std::string Name() const override { return "CardDraftMenu"; }
  int DrawRow(bool isReroll) override;
  void ShowOffer(int index) override;
  void SelectOffer(int index) override { Select(alreadyDraftedCards[index]); }

 private:
  OffersInLine<CardAbility> offers;
};
