#pragma once
#include "platform/base/Fields.h"
#include "runscreens/RunEndMenu.h"

class ChallengesProgressItemController;
class Text;

// The end of a challenge's game. It books the game into the challenge, shows what it earned, and below that
// the way on. A game of the greed gauntlet is won only with enough gold.
class ChallengesResultMenuController : public RunEndMenu {
 public:
  Ref<Text> headlineText, goldText, currencyText, difficultyText;
  Ref<SceneObject> scoreNail, currencyNail;  // the signs with the score and with what it earned
  Ref<ChallengesProgressItemController> challengesProgressItem;

  void Display(bool isWin);
  bool Setup(bool isWin);  // whether the game counts as won
  void Close() override { Quit(); }
  FIELDS(ChallengesResultMenuController)

 private:
  void ShowAmounts(bool isRunWon);
};
