/*
 * Settles a finished delve run and shows the result. Book decides on success, moves the mode's
 * delve level up or down and returns an Outcome; Display turns that Outcome into texts. Book has
 * to run first, because Display takes the level it finds in the highscores as the depth of the
 * next run.
 */
#include "table/screens/DelveResultMenuController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ResultHeaderUIController.h"

DESCRIBE(DelveResultMenuController)

namespace {
std::string Line(const char* term, int depth) {
  return Localization::Get(term) + ": " + std::to_string(depth);
}
}  // namespace

DelveResultMenuController::Outcome DelveResultMenuController::Book(bool isRunWon) {
  Highscores& highscores = *Player().highscores;
  const Held<DeleveHighscore> record = highscores.NeededDelveHighscoreForMode(CurrentMode());
  // With 200 gold required, a won run with 200 succeeds, one with 199 doesn't, and a lost run
  // fails whatever its gold. The depth is copied now because the level changes below, while the
  // report and the menu still need the depth just played.
  const Outcome outcome{isRunWon, isRunWon && Game().gold >= Game().delveGoldRequirement, record->current};
  if (!outcome.hasSucceeded) {
    highscores.DecreaseDelveLevelForMode(CurrentMode());
    return outcome;
  }
  const GameState& game = CurrentGame();
  Player().ReportGameWon(Game().gold, game.heroData->heroName, game.gameMode, game.gameMode->variant,
                         game.difficulty, outcome.depth);
  highscores.IncreaseDelveLevelForMode(CurrentMode());
  SubmitScore(record->best);
  return outcome;
}

void DelveResultMenuController::Display(Outcome outcome) {
  // The names bind by position, so they must follow the order of the fields in Outcome.
  const auto [isWin, hasSucceeded, depth] = outcome;
  const int gold = Game().gold, required = Game().delveGoldRequirement;
  const Held<DeleveHighscore> record = Player().highscores->NeededDelveHighscoreForMode(CurrentMode());
  if (hasSucceeded)
    ReportWonRun();
  else
    ReportLostRun();
  headLineText->SetText(
      Localization::Get(hasSucceeded ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  depthText->SetText(std::to_string(depth));
  depthText->SetStrikeThrough(!hasSucceeded);
  CountUp(goldText, gold, " / " + std::to_string(required));
  CountUp(currencyText, Game().totalGoldEarnedFromScoreAndChest);
  // Only a won run with too little gold gets this extra line; after a lost run it stays empty.
  const std::string missed =
      isWin && !hasSucceeded ? Localization::Get("challenges.goldrequirementmissed") + "<br>" : "";
  resultText->SetText(missed +
                      Line(hasSucceeded ? "game.delvedepthcompleted" : "game.delvedepthfailed", depth) +
                      "<br>" + Line("game.delvedepthbest", record->best));
  // The button names the depth that comes next, in contrast to depthText, which shows the one just
  // played.
  continuieButtonText->SetText(Localization::Get("button.continue") + "<br>" +
                               Line("game.depth", record->current));
  Show("DelveResultMenu", hasSucceeded);
}
