/*
 * Fills the end screen of a challenge from the state of the game and calls Show last, once the
 * texts and signs are set.
 */
#include "live/ChallengesResultMenuController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "run/GameController.h"
#include "run/GameState.h"
#include "run/RunAccess.h"
#include "runscreens/ResultHeaderUIController.h"

DESCRIBE(ChallengesResultMenuController, headlineText, goldText, currencyText, difficultyText, scoreNail,
         currencyNail, quitButton, restartButton, resultHeaderUIController)

void ChallengesResultMenuController::Display(bool isWin) {
  if (!isWin) PlayMusicOfLoss();
  headlineText->SetText(Localization::Get(isWin ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
  scoreNail->SetActive(isWin);
  if (isWin) CountUp(goldText, Game().gold);
  // A lost game still earns currency if a chest was saved, so this sign can show without the
  // score's, which needs a win.
  const bool hasEarned = isWin || Game().hasSavedChest;
  currencyNail->SetActive(hasEarned);
  if (hasEarned) CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
  Show("ChallengesResultMenu", isWin);
}
