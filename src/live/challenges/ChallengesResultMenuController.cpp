/*
 * Fills the screen at the end of a challenge's game from its outcome and the run's own figures.
 * Setup writes the amounts and the headline, then hands the current challenge to the progress item
 * below. That item chooses a button by itself, so the result of this game is laid over it
 * afterwards, unless the item has locked it.
 */
#include "live/challenges/ChallengesResultMenuController.h"

#include "live/challenges/ChallengesProgressItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameState.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ResultHeaderUIController.h"

DESCRIBE(ChallengesResultMenuController)

using State = ChallengesProgressItemController::ButtonState;

void ChallengesResultMenuController::Display(Outcome outcome) {
  Setup(outcome);
  Show("ChallengesResultMenu", outcome.isWon);
}

void ChallengesResultMenuController::Setup(const Outcome& outcome) {
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
  ShowAmounts(outcome);
  // isWon is asked first, so the missed gold is named only when the run was won but the game still
  // doesn't count.
  headlineText->SetText(Localization::Get(outcome.isWon      ? "resultmenu.headline.win"
                                          : outcome.isRunWon ? "challenges.goldrequirementmissed"
                                                             : "resultmenu.headline.lose"));
  if (!outcome.isWon) PlayMusicOfLoss();

  const Held<ChallengeData> challenge = ChallengesManager::Current();
  challengesProgressItem->object->SetActive(bool(challenge));
  if (!challenge) return;
  challengesProgressItem->Setup(challenge);
  if (!challengesProgressItem->playButton->IsInteractable()) return;  // it says why, and offers nothing more
  challengesProgressItem->UpdateButtonState(!outcome.isWon       ? State::restartGame
                                            : challenge->IsWon() ? State::completeChallenge
                                                                 : State::nextGame);
}

void ChallengesResultMenuController::ShowAmounts(const Outcome& outcome) {
  const std::string gold = std::to_string(Game().gold);
  // A lost run still earns something if its chest was saved.
  const bool hasEarned = outcome.isRunWon || Game().hasSavedChest;
  scoreNail->SetActive(outcome.isRunWon);
  currencyNail->SetActive(hasEarned);
  if (hasEarned) CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
  if (outcome.goldGoal == 0) return goldText->SetText(gold);
  // With 120 gold from this run, 300 from before and a goal of 500 it reads 120 + 300 / 500,
  // struck through when the game isn't won.
  goldText->SetText(Format("{0} + {1} / {2}",
                           {gold, std::to_string(outcome.goldBefore), std::to_string(outcome.goldGoal)}));
  goldText->SetStrikeThrough(!outcome.isWon);
}
