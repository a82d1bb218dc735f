/*
 * Decides whether a finished run counts as a won game of the current challenge, books that and
 * saves the player.
 */
#include "table/screens/ChallengeEndMenu.h"

#include "playerdata/ChallengesManager.h"
#include "playerdata/Player.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

ChallengeEndMenu::Outcome ChallengeEndMenu::Book(bool isRunWon) {
  Outcome outcome{.isRunWon = isRunWon, .isWon = isRunWon};
  const Held<ChallengeData> challenge = ChallengesManager::Current();
  if (!challenge) return outcome;  // nobody knows which one it was
  if (isRunWon && challenge->challengeType == ChallengeTypeData::ChallengeType::GreedGauntlet) {
    outcome.goldBefore = challenge->playerGold;
    outcome.goldGoal = challenge->goldRequired[challenge->Games() - 1];
    // With 300 gold banked and a goal of 400, a run with 150 gold wins the game and banks 450; one
    // with 90 loses it and the bank stays at 300.
    outcome.isWon = outcome.goldBefore + Game().gold >= outcome.goldGoal;
    if (outcome.isWon) challenge->playerGold += Game().gold;
  }
  challenge->EndGame(outcome.isWon);
  if (outcome.isWon && challenge->Games() != ChallengeData::games)
    challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  Player().Save();
  return outcome;
}
