/*
 * Carries a run from its result to the next one or back to the main scene. A derived menu first
 * calls one of the two reports and then Show, which joins the buttons and opens the menu. Without
 * a player Show goes straight to Restart, which is virtual, so a derived menu's own version runs
 * there too.
 */
#include "runscreens/RunEndMenu.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "live/AnalyticsManager.h"
#include "live/GameServiceManager.h"
#include "platform/touch/Button.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/ResultHeaderUIController.h"

void RunEndMenu::Show(const std::string& name, bool isWin) {
  if (!HasPlayer()) return Restart();
  restartButton->onClick.Join(this, [this] { Restart(); });
  quitButton->onClick.Join(this, [this] { Quit(); });
  Open(name, BackKey::Ignored);
  Start(resultHeaderUIController, resultHeaderUIController->CoDisplay(isWin));
}

void RunEndMenu::ReportWonRun(int64_t score) {
  const GameState& game = CurrentGame();
  AnalyticsManager::Instance->ReportGameWon(Game().gold, 0, Game().totalGoldEarnedFromScoreAndChest,
                                            game.heroData->heroName, CurrentMode(), game.difficulty);
  PersistentDataManager& player = *PersistentDataManager::Instance;
  // The statistics above have counted the run already; one with beta content only stays off the
  // leaderboard.
  if (player.GameStateContainsBetaContent(player.gameState)) return;
  const Held<HighscoreData> run = New<HighscoreData>();
  run->gameMode = game.gameMode;
  run->score = score;
  run->heroName = game.heroData->heroName;
  run->difficulty = game.difficulty;
  // The mode is part of the board's name: expert goes to "highscoreexpert".
  GameServiceManager::Instance->SubmitScore(score, run, "highscore" + NameOf(CurrentMode()), false);
}

void RunEndMenu::ReportLostRun() {
  if (FMODAudioManager::Instance) {
    FMODAudioManager::Instance->StopAllMusicEvents();
    FMODAudioManager::Instance->PlayMusicEvent(MusicName::GameFailed);
  }
  const GameState& game = CurrentGame();
  AnalyticsManager::Instance->ReportGameLost(game.heroData->heroName, CurrentMode(), game.difficulty);
}

void RunEndMenu::Restart() {
  // With a player, a menu that can't begin to close starts no further run.
  if (HasPlayer() && !BeginToClose()) return;
  // Started on the GameController and not on this menu, whose object goes away while the run
  // restarts.
  Start(GameController::Instance, GameController::Instance->CoRestartRun());
  if (!HasPlayer()) return Settle();
  SlideOut();
}

void RunEndMenu::Quit() {
  if (LoadManager::Instance) LoadManager::Instance->LoadScene("MainScene", 350);
}
