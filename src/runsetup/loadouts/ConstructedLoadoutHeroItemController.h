#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/ConstructedDeck.h"

class Button;
class Card;
class ConstructedLoadoutMenuController;
class InventoryItem;
class Text;

// One loadout in the list: its spells and items, and what can be done with it. The editors announce each
// change, so that the row follows while its menu waits out of view.
class ConstructedLoadoutHeroItemController : public Component {
 public:
  FIELDS(ConstructedLoadoutHeroItemController)
  FIELD(Ref<Text>, heroNameText, missingText, playButtonText);
  FIELD(Ref<Card>, heroCard);
  FIELD(List<Ref<Card>>, heroSpellCards);
  FIELD(List<Ref<InventoryItem>>, heroItems);
  FIELD(List<Ref<SceneObject>>, lockIcons);  // over the slots after the one of the hero's own item
  FIELD(Ref<SceneObject>, heroUI, itemUI, buttonUI, contentAnchor);
  FIELD(Ref<Button>, playButton, editButton, clearButton);
  Template CardConstructedMenuPrefab{"CardConstructedMenu"}, DifficultyMenuPrefab{"DifficultyMenu"};
  int deckIndex = 0;
  Ref<ConstructedLoadoutMenuController> LoadoutMenuController;
  Held<ConstructedDeck> constructedDeckData;
  static inline Event<int> OnDeckUpdated;  // the loadout with this index has been saved

  void Setup(Held<ConstructedDeck> deck, int deckIndex);
  void UpdateCardsAndItems(Held<ConstructedDeck> deck);
  void UpdateButtons();
  void Play();
  void Select();
  void ClearLoadOut();
  void HandleOnDeckUpdated(int deckIndex);

 private:
  struct Share {
    const char* name;
    int chosen, needed;
  };
  List<Share> Shares() const;
  bool IsOfTheKnight() const { return constructedDeckData->heroName == HeroData::HeroName::Knight; }
  void Take(Held<ConstructedDeck> deck);
};
