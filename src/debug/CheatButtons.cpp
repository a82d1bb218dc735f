/*
 * Outlives scene loads and, whenever the main menu or a run has loaded, makes a new button there
 * that opens the matching cheats. Other scenes get none.
 */
#include "debug/CheatButtons.h"

#include "debug/DebugMainMenuController.h"
#include "debug/RunCheatMenu.h"
#include "mainmenu/MainController.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "table/run/GameController.h"

DESCRIBE(CheatButtons)

void CheatButtons::OnCreated() {
  object->SurviveSceneLoads();
  Scenes::onLoaded.Join(this, [](const std::string& scene) {
    if (scene != "MainScene" && scene != "GameScene") return;
    const Ref<Button> button = Create<Button>("CheatButton", FindByTag("UICanvas"));
    if (MainController::Instance)  // menus open above it
      button->object->SetSiblingIndex(MainController::Instance->menuUIAnchor->SiblingIndex());
    // The scene's name is copied into the handler, since the reference ends with this call and the
    // tap comes later.
    button->onClick.Join(button, [scene] { OpenMenuOf(scene); });
  });
}

void CheatButtons::OpenMenuOf(const std::string& scene) {
  // A tap while the main cheats are open doesn't open them a second time.
  if (FindByName("DebugMainMenu")) return;
  if (scene == "MainScene")
    Create<DebugMainMenuController>("DebugMainMenu")->Display();
  else if (GameController::Instance->canPlay)  // a cheat amid a move would break it
    Create<RunCheatMenu>("RunCheatMenu")->Display();
}
