#pragma once
#include <string>

#include "app/Menu.h"
#include "platform/scenes/Template.h"

class Button;
class ScrollView;
class Text;
struct HeroData;

// What the editors of a loadout's spells and of its items share: the button that leads on towards the run,
// the look at what the hero brings, and the loadout, which is saved with every change and announced.
class LoadoutEditor : public Menu {
 public:
  FIELDS(LoadoutEditor, Menu)
  FIELD(Ref<Button>, playButton, inventoryButton);
  FIELD(Ref<Text>, playButtonText);
  FIELD(Ref<ScrollView>, scrollUI);
  Template InventoryMenuPrefab{"InventoryMenu"};
  int deckIndex = 0;

  virtual void Play() = 0;
  void DisplayInventory();

 protected:
  void Begin(int deckIndex);
  void LetPlay(bool isComplete);
  void SaveAndTell() const;
  static HeroData& CurrentHero();  // who takes it to the table
};
