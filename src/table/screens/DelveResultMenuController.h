#pragma once
#include "platform/base/Fields.h"
#include "table/screens/RunEndMenu.h"

class Text;

// The end of a run into the depths: with enough gold the next one goes a level deeper, otherwise one less.
class DelveResultMenuController : public RunEndMenu {
 public:
  FIELDS(DelveResultMenuController, RunEndMenu)
  FIELD(Ref<Text>, headLineText, resultText, depthText, goldText, currencyText, continuieButtonText);

  struct Outcome {
    bool isRunWon = false, hasSucceeded = false;  // a won run can have too little gold
    int depth = 0;                                // that of the run, no longer the player's
  };
  static Outcome Book(bool isRunWon);

  void Display(Outcome outcome);
};
