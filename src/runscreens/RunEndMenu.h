#pragma once
#include "runscreens/RunMenu.h"

class Button;
class ResultHeaderUIController;

// What the menus after a run share: its head, the way back to the tavern, and the next run.
class RunEndMenu : public RunMenu {
 public:
  Ref<Button> quitButton, restartButton;
  Ref<ResultHeaderUIController> resultHeaderUIController;

  virtual void Restart();
  void Quit();

 protected:
  void ReportWonRun(int64_t score);                // to the statistics and the players' leaderboard
  void ReportLostRun();                            // with its music
  void Show(const std::string& name, bool isWin);  // where nobody looks on, the next run begins at once
};
