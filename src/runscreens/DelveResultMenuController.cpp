/*
 * Ends a delve run: Display judges it, books the result and then fills in the texts. The record
 * for the mode is read both before and after it moves, for the texts speak of the depth just
 * played and the button of the next one. Show comes last, because without a player it restarts and
 * settles the menu at once.
 */
#include "runscreens/DelveResultMenuController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/ResultHeaderUIController.h"

DESCRIBE(DelveResultMenuController, headLineText, resultText, depthText, goldText, currencyText,
         continuieButtonText, remarkText, quitButton, restartButton, resultHeaderUIController)

namespace {
std::string Line(const char* term, int depth) {
  return Localization::Get(term) + ": " + std::to_string(depth);
}
}  // namespace

void DelveResultMenuController::Display(bool isWin) {
  const int gold = Game().gold, required = Game().delveGoldRequirement;
  // A won run with too little gold fails too: 90 gold where 100 are required takes the branch of a
  // lost run below.
  const bool hasSucceeded = isWin && gold >= required;
  Highscores& highscores = *PersistentDataManager::Instance->highscores;
  const Held<DeleveHighscore> record = highscores.NeededDelveHighscoreForMode(CurrentMode());
  // Copied as a number, so that moving the record below doesn't change it.
  const int depth = record->current;
  if (hasSucceeded) {
    const GameState& game = CurrentGame();
    PersistentDataManager::Instance->ReportGameWon(gold, game.heroData->heroName, game.gameMode,
                                                   game.gameMode->variant, game.difficulty, depth);
    highscores.IncreaseDelveLevelForMode(CurrentMode());
    // The leaderboard gets the best depth here, not the gold, and it is read after the increase.
    ReportWonRun(record->best);
  } else {
    highscores.DecreaseDelveLevelForMode(CurrentMode());
    ReportLostRun();
  }
  headLineText->SetText(
      Localization::Get(hasSucceeded ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  depthText->SetText(std::to_string(depth));
  depthText->SetStrikeThrough(!hasSucceeded);
  CountUp(goldText, gold, " / " + std::to_string(required));
  CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
  // Tells a player who won why the run still counts as failed. Otherwise it is empty and leaves no
  // blank line.
  const std::string missed =
      isWin && !hasSucceeded ? Localization::Get("challenges.goldrequirementmissed") + "<br>" : "";
  resultText->SetText(missed +
                      Line(hasSucceeded ? "game.delvedepthcompleted" : "game.delvedepthfailed", depth) +
                      "<br>" + Line("game.delvedepthbest", record->best));
  continuieButtonText->SetText(Localization::Get("button.continue") + "<br>" +
                               Line("game.depth", record->current));
  Show("DelveResultMenu", hasSucceeded);
}
