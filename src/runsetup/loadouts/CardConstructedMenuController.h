#pragma once
#include "gamedata/CardAbility.h"
#include "runsetup/loadouts/LoadoutEditor.h"

class CardConstructedMenuItemController;
class ConstructedCardListItemController;

// The spells of one loadout: five slots above the list of all that the player may choose. From here the way
// goes to the table, or to the items first.
class CardConstructedMenuController : public LoadoutEditor {
 public:
  FIELDS(CardConstructedMenuController, LoadoutEditor)
  FIELD(List<Ref<CardConstructedMenuItemController>>, cardItems);
  List<Held<CardAbility>> allSpellCards;              // on offer, by name
  List<Held<CardAbility>> alreadySelectedSpellCards;  // in the order of choosing, the hero's own first
  List<Ref<ConstructedCardListItemController>> constructedCardListItems;
  FIELD(Ref<Text>, cardDescText);
  Template ConstructedCardListItemPrefab{"ConstructedCardListItem"},
      ItemConstructedMenuPrefab{"ItemConstructedMenu"};

  void Display(int deckIndex);
  void AddSpellCard(Held<CardAbility> cardAbility, bool shouldsave);
  void RemoveSpellCard(Held<CardAbility> cardAbility);
  bool IsSelected(const Held<CardAbility>& cardAbility) const;
  void UpdateConstructedDeck();
  void UpdateSpellDesc(const Held<CardAbility>& cardAbility);
  void UpdatePlayButton();
  void Play() override;

 private:
  void ShowInList(const CardAbility& cardAbility, bool isShown);
};
