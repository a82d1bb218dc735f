#pragma once
#include "platform/base/Fields.h"
#include "runscreens/RunEndMenu.h"

class Text;

// The end of a run into the depths: with enough gold the next one goes a level deeper, otherwise one less.
class DelveResultMenuController : public RunEndMenu {
 public:
  Ref<Text> headLineText, resultText, depthText, goldText, currencyText, continuieButtonText;

  void Display(bool isWin);
  FIELDS(DelveResultMenuController)
};
