#include "app/AndroidBackButtonController.h"

#include "app/LoadManager.h"
#include "app/WaitOverlay.h"
#include "platform/objects/App.h"
#include "run/GameController.h"
#include "runscreens/UIController.h"
#include "tutorial/TutorialManager.h"

DESCRIBE(AndroidBackButtonController)

void AndroidBackButtonController::OnUpdate() {
  if (!App::WasBackPressed() || IsTutorial() || WaitOverlay::IsUp()) return;
  const std::string scene = LoadManager::Instance->GetCurrentScene();
  if (scene != "MainScene" && scene != "GameScene") return;
  if (!openMenus.IsEmpty())
    CloseMenus();
  else if (scene == "MainScene")
    App::Quit();
  else if (GameController::Instance && GameController::Instance->canPlay)
    GameController::Instance->uiController->Pause();
}

bool AndroidBackButtonController::IsLeftAlone(const Ref<SceneObject>& menu) {
  if (WaitOverlay::IsUp()) return false;
  if (!Instance) return true;
  const auto open = Instance->openMenus.Where([](const Ref<SceneObject>& each) { return bool(each); });
  return open.IsEmpty() || open.Last() == menu;
}

// The list is emptied first: a menu that closes may open another one.
void AndroidBackButtonController::CloseMenus() {
  openMenus.Clear();
  OnBackPressed.Raise();
}
