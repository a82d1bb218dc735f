/*
 * Carries what the menus at a run's end have in common: opening the window with its header,
 * letting numbers grow, reporting the outcome, and leaving for the next run or the main scene.
 * With a player, both ways out first ask BeginToClose and do nothing if it refuses. Without one,
 * Show opens nothing and goes straight to Restart.
 */
#include "table/screens/RunEndMenu.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Chance.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "services/AnalyticsManager.h"
#include "services/GameServiceManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/ResultHeaderUIController.h"

DESCRIBE(RunEndMenu)

void RunEndMenu::Show(const std::string& name, bool isWin) {
  // Restart is virtual, so a menu with its own way to the next run takes it here too.
  if (!HasPlayer()) return Restart();
  OpenWindow(name, isWin);
  PlayHeader(isWin);
}

void RunEndMenu::OpenWindow(const std::string& name, bool isWin) {
  restartButton->onClick.Join(this, [this] { Restart(); });
  quitButton->onClick.Join(this, [this] { Quit(); });
  if (remarkText) Remark(isWin);
  Open(name);
}

// Goes through the button, so back and a tap on it take the same way.
void RunEndMenu::OnBack() { quitButton->Click(); }

void RunEndMenu::PlayHeader(bool isWin) {
  Start(resultHeaderUIController, resultHeaderUIController->CoDisplay(isWin));
}

void RunEndMenu::Remark(bool isWin) {
  const std::string begin = isWin ? "resultmenu.won" : "resultmenu.lost";
  // Counts the remarks by their keys from 0 up to the first gap; one behind a gap is never drawn.
  // With 0 to 4 present count is 5, and Range leaves out its upper end.
  int count = 0;
  while (Localization::Has(begin + std::to_string(count))) ++count;
  remarkText->SetText(Localization::Get(begin + std::to_string(Chance::Range(0, count))));
}

void RunEndMenu::CountUp(const Ref<Text>& text, int number, const std::string& behind) {
  if (HasPlayer() && number > 0)
    Start(this, CoCountUp(text, number, behind));
  else
    text->SetText(std::to_string(number) + behind);
}

// Text and ending are taken by value, because the coroutine runs on after the caller's strings are
// gone.
Co RunEndMenu::CoCountUp(Ref<Text> text, int number, std::string behind) {
  constexpr float coinHasLanded = 1.8f, stroke = 0.06f;
  constexpr int mostStrokes = 18;
  text->SetText("0" + behind);
  co_await Seconds(coinHasLanded);
  // Small numbers grow by one, larger ones in 18 strokes: 143 begins with 143 * 1 / 18 = 7 and
  // ends with 143 * 18 / 18, exactly the number. The product is made in 64 bits so that it can't
  // overflow.
  const int strokes = std::min(number, mostStrokes);
  for (int i = 1; i <= strokes; ++i) {
    text->SetText(std::to_string(number * int64_t(i) / strokes) + behind);
    FMODAudioManager::Instance->PlaySoundEvent(SoundName::CoinJump, false);
    co_await Seconds(stroke);
  }
  TweenShakeScale(text->object, 0.3f, {0.25f, 10, 90, true});
}

void RunEndMenu::ReportWonRun() {
  const GameState& game = CurrentGame();
  AnalyticsManager::Instance->ReportGameWon(Game().gold, 0, Game().totalGoldEarnedFromScoreAndChest,
                                            game.heroData->heroName, CurrentMode(), game.difficulty);
}

void RunEndMenu::SubmitScore(int64_t score) {
  const GameState& game = CurrentGame();
  PersistentDataManager& player = Player();
  // A run with beta content never reaches the leaderboard.
  if (player.GameStateContainsBetaContent(player.gameState)) return;
  const Held<HighscoreData> run = New<HighscoreData>();
  run->gameMode = game.gameMode;
  run->score = score;
  run->heroName = game.heroData->heroName;
  run->difficulty = game.difficulty;
  GameServiceManager::Instance->SubmitScore(score, run, "highscore" + NameOf(CurrentMode()), false);
}

void RunEndMenu::PlayMusicOfLoss() {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->PlayResultMusic(MusicName::GameFailed);
}

void RunEndMenu::ReportLostRun() {
  PlayMusicOfLoss();
  const GameState& game = CurrentGame();
  AnalyticsManager::Instance->ReportGameLost(game.heroData->heroName, CurrentMode(), game.difficulty);
}

void RunEndMenu::Restart() {
  // Without a player there is no open window to close, so BeginToClose isn't asked.
  if (HasPlayer() && !BeginToClose()) return;
  // Started on the GameController, since this menu is on its way out while the next run is
  // prepared.
  Start(GameController::Instance, GameController::Instance->CoRestartRun());
  if (!HasPlayer()) return Settle();
  SlideOut();
}

void RunEndMenu::Quit() {
  // The menu begins to close even where there is no LoadManager to change the scene.
  if (BeginToClose() && LoadManager::Instance) LoadManager::Instance->LoadScene("MainScene", 350);
}
