#pragma once
#include "runscreens/RunMenu.h"

class Button;
class ResultHeaderUIController;

// What the menus after a run share: its head, the way back to the tavern, and the next run.
class RunEndMenu : public RunMenu {
 public:
  Ref<Button> quitButton, restartButton;
  Ref<ResultHeaderUIController> resultHeaderUIController;

  void Restart();
  void Quit();

 protected:
  void Show(const std::string& name, bool isWin);  // where nobody looks on, the next run begins at once
};
