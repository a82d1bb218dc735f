#pragma once
#include "app/Menu.h"
#include "gamedata/GameMode.h"
#include "platform/scenes/Template.h"

class Button;
class ScrollView;

// The first step from the main menu into a run: the ways to play, open and closed, in two levels. What is
// chosen leads to the run that was left, to the heroes, to the loadouts, or at once to the table.
class ModeSelectionMenuController : public Menu {
 public:
  FIELDS(ModeSelectionMenuController, Menu)
  List<Ref<SceneObject>> modeMenuItems;
  bool subModeDisplayActive = false;
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Button>, backButton);
  Template ModeMenuItemPrefab{"ModeMenuItem"}, ModeMenuLockedItemPrefab{"ModeMenuLockedItem"},
      HeroSelectionMenuPrefab{"HeroSelectionMenu"}, SaveGameMenuPrefab{"SaveGameMenu"};

  void Display() override;
  void Back();
  void Play(Held<GameMode> gameMode);
  void DisplaySubModes(Held<GameMode> gameMode);
  void DisplaySaveGameMenu(Held<GameMode> gameMode);
  void Setup(List<Held<GameMode>> gameModes, bool isSubMenu, bool shouldAnimate);
  Co CoSetup(List<Held<GameMode>> gameModes, bool isSubMenu, bool shouldAnimate);

 protected:
  void OnBack() override;

 private:
  void ClearItems();
  Ref<SceneObject> CreateItem(const Held<GameMode>& gameMode, bool isSubMenu);
  Ref<SceneObject> CreateLockedItem(const Held<GameMode>& gameMode);
  Routine building;  // the list, entry by entry
};
