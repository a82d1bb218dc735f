#pragma once
#include "app/Menu.h"
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "platform/scenes/Template.h"

class ScrollView;
class Text;

// Who plays? The player's heroes, for the modes that leave the choice to him. It sets up the run and goes on
// to the difficulty, to the levels of ascension, to the loadouts, or at once to the table.
class HeroSelectionMenuController : public Menu {
 public:
  FIELDS(HeroSelectionMenuController, Menu)
  Held<GameMode> gameMode;
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<ScrollView>, scrollUI);
  Template HeroSelectionMenuSlotPrefab{"HeroSelectionMenuSlot"}, DifficultyMenuPrefab{"DifficultyMenu"},
      AscensionMenuPrefab{"AscensionMenu"};

  void Display(Held<GameMode> gameMode);
  void Play(Held<HeroData> heroData);

 private:
  void FitHeight();
};
