#pragma once
#include "table/screens/RunEndMenu.h"

// The end of a challenge's game, as the run knows it: it is booked into the challenge, and then shown by the
// menu that has this base (live/challenges/ChallengesResultMenuController.h).
class ChallengeEndMenu : public RunEndMenu {
 public:
  struct Outcome {
    bool isRunWon = false, isWon = false;  // a won run can be a lost game
    int goldBefore = 0, goldGoal = 0;      // of the gauntlet, which alone has a goal
  };
  static Outcome Book(bool isRunWon);
  virtual void Display(Outcome outcome) = 0;
};
