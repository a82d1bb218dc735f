#include "runscreens/RunEndMenu.h"

#include "app/LoadManager.h"
#include "platform/touch/Button.h"
#include "run/GameController.h"
#include "runscreens/ResultHeaderUIController.h"

void RunEndMenu::Show(const std::string& name, bool isWin) {
  if (!HasPlayer()) return Restart();
  restartButton->onClick.Join(this, [this] { Restart(); });
  quitButton->onClick.Join(this, [this] { Quit(); });
  SlideIn(name);
  Start(resultHeaderUIController, resultHeaderUIController->CoDisplay(isWin));
}

void RunEndMenu::Restart() {
  Start(GameController::Instance, GameController::Instance->CoRestartRun());
  if (!HasPlayer()) return Settle();
  for (const Ref<Button>& button : {restartButton, quitButton}) button->SetInteractable(false);
  SlideOut();
}

void RunEndMenu::Quit() {
  if (LoadManager::Instance) LoadManager::Instance->LoadScene("MainScene", 350);
}
