#pragma once
#include "platform/scenes/Template.h"
#include "playerdata/ChallengeData.h"
#include "table/screens/ModeBoard.h"

class Button;
class ChallengesDetailMenuController;
class Text;

// The rule of a challenge, how long it still runs, and the button that exchanges it for another one of its
// kind, for gold or an advertisement.
class ChallengesOverviewItemController : public ModeBoard {
 public:
  FIELDS(ChallengesOverviewItemController, ModeBoard)
  FIELD(Ref<Text>, challengeDescText, timeleftText, restartButtonText);
  FIELD(Ref<Button>, restartButton);
  Held<ChallengeData> challengeData;
  Ref<ChallengesDetailMenuController> challengesDetailMenuController;

  void Setup(Held<ChallengeData> challengeData, Ref<ChallengesDetailMenuController> menu);
  void RestartChallenge();
  Co CoRestartChallenge();
  Co CoUpdateTimeLeft();
  void HandleOnChallengeStatusUpdated();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowPrice();  // it follows what the player has
  Routine countdown;
  bool isPaying = false;
};
