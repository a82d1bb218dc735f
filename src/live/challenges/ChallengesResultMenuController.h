#pragma once
#include "platform/base/Fields.h"
#include "table/screens/RunEndMenu.h"

class ChallengesProgressItemController;
class Text;

// The end of a challenge's game: what it earned, and below that the way on. Whoever opens it has booked the
// game into the challenge. One of the greed gauntlet is won only with enough gold.
class ChallengesResultMenuController : public RunEndMenu {
 public:
  Ref<Text> headlineText, goldText, currencyText, difficultyText;
  Ref<SceneObject> scoreNail, currencyNail;  // the signs with the score and with what it earned
  Ref<ChallengesProgressItemController> challengesProgressItem;

  struct Outcome {
    bool isRunWon = false, isWon = false;  // a won run can be a lost game
    int goldBefore = 0, goldGoal = 0;      // of the gauntlet, which alone has a goal
  };
  static Outcome Book(bool isRunWon);

  void Display(Outcome outcome);
  void Setup(const Outcome& outcome);
  void Close() override { Quit(); }
  FIELDS(ChallengesResultMenuController)

 private:
  void ShowAmounts(const Outcome& outcome);
};
