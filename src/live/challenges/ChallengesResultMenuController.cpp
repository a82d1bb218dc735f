#include "live/challenges/ChallengesResultMenuController.h"

#include "live/challenges/ChallengesProgressItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/GameState.h"
#include "run/RunAccess.h"
#include "runscreens/ResultHeaderUIController.h"

DESCRIBE(ChallengesResultMenuController, headlineText, goldText, currencyText, difficultyText, scoreNail,
         currencyNail, quitButton, restartButton, resultHeaderUIController, challengesProgressItem)

void ChallengesResultMenuController::Display(bool isWin) {
  Show("ChallengesResultMenu", Setup(isWin), BackKey::Closes);
}

bool ChallengesResultMenuController::Setup(bool isRunWon) {
  const Held<ChallengeData> challenge = ChallengesManager::Current();
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
  ShowAmounts(isRunWon);
  bool isWon = isRunWon;
  const char* headline = isRunWon ? "resultmenu.headline.win" : "resultmenu.headline.lose";
  if (isRunWon && challenge && challenge->challengeType == ChallengeTypeData::ChallengeType::GreedGauntlet) {
    const int goal = challenge->goldRequired[challenge->Games() - 1], before = challenge->playerGold;
    goldText->SetText(Format("{0} + {1} / {2}",
                             {std::to_string(Game().gold), std::to_string(before), std::to_string(goal)}));
    isWon = before + Game().gold >= goal;
    goldText->SetStrikeThrough(!isWon);
    if (isWon) challenge->playerGold += Game().gold;
    if (!isWon) headline = "challenges.goldrequirementmissed";
  }
  if (!isWon) PlayMusicOfLoss();
  headlineText->SetText(Localization::Get(headline));
  challengesProgressItem->object->SetActive(bool(challenge));
  if (!challenge) return isWon;  // nobody knows which one it was

  using State = ChallengesProgressItemController::ButtonState;
  ChallengeProgressData& game = *challenge->challengeProgressData.Last();
  (isWon ? game.isCompleted : game.isFailed) = true;
  if (isWon && challenge->Games() != 5) challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  PersistentDataManager::Instance->Save();
  challengesProgressItem->Setup(challenge);
  challengesProgressItem->UpdateButtonState(!isWon               ? State::restartGame
                                            : challenge->IsWon() ? State::completeChallenge
                                                                 : State::nextGame);
  return isWon;
}

void ChallengesResultMenuController::ShowAmounts(bool isRunWon) {
  const bool hasEarned = isRunWon || Game().hasSavedChest;
  scoreNail->SetActive(isRunWon);
  currencyNail->SetActive(hasEarned);
  if (isRunWon) goldText->SetText(std::to_string(Game().gold));
  if (hasEarned) CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
}
