#pragma once
#include "platform/base/Fields.h"
#include "table/screens/ChallengeEndMenu.h"

class ChallengesProgressItemController;
class Text;

// The end of a challenge's game: what it earned, and below that the way on. One of the greed gauntlet is won
// only with enough gold.
class ChallengesResultMenuController : public ChallengeEndMenu {
 public:
  FIELDS(ChallengesResultMenuController, RunEndMenu)
  FIELD(Ref<Text>, headlineText, goldText, currencyText, difficultyText);
  FIELD(Ref<SceneObject>, scoreNail, currencyNail);  // the signs with the score and with what it earned
  FIELD(Ref<ChallengesProgressItemController>, challengesProgressItem);

  void Display(Outcome outcome) override;
  void Setup(const Outcome& outcome);
  void Close() override { Quit(); }

 private:
  void ShowAmounts(const Outcome& outcome);
};
