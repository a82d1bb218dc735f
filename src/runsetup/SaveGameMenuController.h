#pragma once
#include "app/Menu.h"
#include "gamedata/GameMode.h"
#include "platform/scenes/Template.h"

class Button;
class Text;
struct ActiveSaveGame;

// A run was left: go on with it, or give it up? The mode menu and the challenges ask before a new run of the
// same kind; there giving up deletes it. The main menu's short way back only asks whether to go on.
class SaveGameMenuController : public Menu {
 public:
  FIELDS(SaveGameMenuController)
  Held<GameMode> gameMode;
  bool isQuickLoad = false;
  FIELD(Ref<Text>, descText, abandonButtonText);
  FIELD(Ref<Button>, confirmButton, abandonButton);
  Template HeroSelectionMenuPrefab{"HeroSelectionMenu"};

  void Display(Held<GameMode> gameMode, bool isQuickLoad);
  void Confirm();
  void Abandon();

 protected:
  void OnBack() override { Close(); }  // which is neither answer

 private:
  std::string Details() const;
  int Depth() const;     // of the delve that was left
  bool BeginToAnswer();  // false when nothing more is to be done
  void BeginAnew(const ActiveSaveGame& abandoned);
  void FailChallenge();
};
