#pragma once
#include "platform/base/Fields.h"
#include "runscreens/RunEndMenu.h"

class Text;

// The end of a challenge's game. For now it shows what the run earned and leads back to the tavern; it books
// nothing into the challenge yet.
class ChallengesResultMenuController : public RunEndMenu {
 public:
  Ref<Text> headlineText, goldText, currencyText, difficultyText;
  Ref<SceneObject> scoreNail, currencyNail;  // the signs with the score and with what it earned

  void Display(bool isWin);
  FIELDS(ChallengesResultMenuController)
};
