#include "runscreens/RunEndMenu.h"

#include "app/LoadManager.h"
#include "platform/touch/Button.h"
#include "run/GameController.h"
#include "runscreens/ResultHeaderUIController.h"

void RunEndMenu::Show(const std::string& name, bool isWin) {
  if (!HasPlayer()) return Restart();
  restartButton->onClick.Join(this, [this] { Restart(); });
  quitButton->onClick.Join(this, [this] { Quit(); });
  Open(name, BackKey::Ignored);
  Start(resultHeaderUIController, resultHeaderUIController->CoDisplay(isWin));
}

void RunEndMenu::Restart() {
  if (HasPlayer() && !BeginToClose()) return;
  Start(GameController::Instance, GameController::Instance->CoRestartRun());
  if (!HasPlayer()) return Settle();
  SlideOut();
}

void RunEndMenu::Quit() {
  if (LoadManager::Instance) LoadManager::Instance->LoadScene("MainScene", 350);
}
