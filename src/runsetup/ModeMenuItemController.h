#pragma once
#include "table/screens/ModeBoard.h"

class Button;
class ModeSelectionMenuController;
class Text;

// A mode that is open, in the list of modes: what it is, how the player has fared, and whether a run was
// left.
class ModeMenuItemController : public ModeBoard {
 public:
  FIELDS(ModeMenuItemController, ModeBoard)
  Held<GameMode> gameMode;
  bool isSubMenu = false;
  Ref<ModeSelectionMenuController> modeSelectionMenuController;
  FIELD(Ref<Text>, modeNameText, modeDescText, highscoreText, playButtonText);
  FIELD(Ref<Button>, playButton);
  FIELD(Ref<SceneObject>, saveGameIcon);

  void Setup(Held<GameMode> gameMode, bool isSubMenu);
  void Select();
  void UpdateSaveGameIcon();
  void CheckSaveGame();

 private:
  bool LeadsToSubModes() const;
  std::string HighscoreText() const;
};
