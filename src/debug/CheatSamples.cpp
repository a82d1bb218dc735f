/*
 * Registers samples of the developers' menus, each made from its template and displayed at once.
 * Those for saves, the log and the main cheats start in the main menu, while the run's cheats
 * start in a run.
 */
#include "debug/DebugDownloadSaveGameMenuController.h"
#include "debug/DebugMainMenuController.h"
#include "debug/DebugUploadSaveGameMenuController.h"
#include "debug/LogMenu.h"
#include "debug/RunCheatMenu.h"
#include "debug/Sample.h"
#include "platform/scenes/Template.h"

namespace {

const Sample cheats("DebugMainMenu", "MainScene",
                    [] { Create<DebugMainMenuController>("DebugMainMenu")->Display(); });
const Sample upload("DebugUploadSaveGameMenu", "MainScene", [] {
  Create<DebugUploadSaveGameMenuController>("DebugUploadSaveGameMenu")->Display("save123");
});
const Sample download("DebugDownloadSaveGameMenu", "MainScene", [] {
  Create<DebugDownloadSaveGameMenuController>("DebugDownloadSaveGameMenu")->Display();
});
const Sample runCheats("RunCheatMenu", RunStart{}, [] { Create<RunCheatMenu>("RunCheatMenu")->Display(); });
const Sample log("LogMenu", "MainScene", [] {
  std::string text;
  // Sixty lines, numbered from 60 down to 1, show how the menu copes with a long text.
  for (int i = 60; i > 0; --i) text += std::to_string(i) + ": [PersistentDataManager] something was saved\n";
  Create<LogMenu>("LogMenu")->Display(text);
});

}  // namespace
