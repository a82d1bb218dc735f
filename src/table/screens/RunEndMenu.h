#pragma once
#include "table/screens/RunMenu.h"

class Button;
class ResultHeaderUIController;
class Text;

// What the menus after a run share: its head, the way back to the tavern, and the next run.
class RunEndMenu : public RunMenu {
 public:
  FIELDS(RunEndMenu)
  FIELD(Ref<Button>, quitButton, restartButton);
  FIELD(Ref<ResultHeaderUIController>, resultHeaderUIController);
  FIELD(Ref<Text>, remarkText);  // what the landlord says of it; not everywhere

  virtual void Restart();
  void Quit();

 protected:
  void OnBack() override;
  static void SubmitScore(int64_t score);  // to the players' leaderboard
  void ReportWonRun();                     // to the statistics; a loss with its music
  void ReportLostRun();
  static void PlayMusicOfLoss();
  // The two below; without a player the next run begins at once.
  void Show(const std::string& name, bool isWin);
  void OpenWindow(const std::string& name, bool isWin);
  void PlayHeader(bool isWin);
  // "143 / 120": the number grows before the player's eyes, from the moment the coin has landed.
  void CountUp(const Ref<Text>& text, int number, const std::string& behind = "");

 private:
  Co CoCountUp(Ref<Text> text, int number, std::string behind);
  void Remark(bool isWin);
};
