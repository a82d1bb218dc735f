#pragma once
#include "debug/CheatMenu.h"
#include "platform/scenes/Template.h"

// The main menu's cheats: whatever a developer would have to play for, and the way of a save to another
// device. Some of them last only once something saves; `ApplyChanges` does, and begins the main menu anew.
class DebugMainMenuController : public CheatMenu {
 public:
  FIELDS(DebugMainMenuController, CheatMenu)
  FIELD(Template, UploadMenuPrefab){"DebugUploadSaveGameMenu"};
  FIELD(Template, DownloadMenuPrefab){"DebugDownloadSaveGameMenu"};

  void Display() override;
  void UnlockAllCards();
  void UnlockAllItems();
  void UnlockAllHeroes();
  void AddCurrency();
  void CompleteAllHeroTasks();
  void ResetAchievements();
  void ResetProgress();
  void UploadSaveGame();
  void DownloadSaveGame();
  void CompleteTutorial();
  void ApplyChanges();
  void UpgradeVevozo1();
  void UpgradeVevozo2();
  void ShowDebugConsole();

 private:
  Co CoUploadSaveGame();
};
