/*
 * Shows the end of a run and writes it into the player's records. Display takes its steps in an
 * order they rely on: BookWin adds the score before ListHighscores reads the list, and sets
 * newDifficultyUnlocked before OfferNextDifficulty and Restart use it. The steps share the current
 * game and the player's data rather than handing results to each other. Show comes last, since
 * without a player it restarts at once.
 */
#include "runscreens/ResultMenuController.h"

#include "board/BallancingData.h"
#include "platform/device/Device.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Gains.h"
#include "playerdata/PersistentDataManager.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/GameResultMenuFloater.h"
#include "runscreens/ResultHeaderUIController.h"
#include "runscreens/ResultMenuItemController.h"

DESCRIBE(ResultMenuController, resultText, goldText, currencyText, restartButtonText, difficultyText,
         scrollUI, ResultItemPrefab, ResultFloaterPrefab, PlayerResultItemPrefab, scoreNail, currencyNail,
         difficultyUI, listTitle, quitButton, restartButton, resultHeaderUIController)

namespace {
using enum GameMode::Mode;
PersistentDataManager& Player() { return *PersistentDataManager::Instance; }
}  // namespace

void ResultMenuController::Display(bool isWin) {
  ShowOwnRow(isWin);
  if (isWin)
    BookWin();
  else
    ReportLostRun();
  ShowTexts(isWin);
  ShowDifficulty();
  if (IsDaily())
    HideList();
  else
    ListHighscores();
  // After a daily game or a won ascension this menu offers no further run.
  if (IsDaily() || (isWin && CurrentMode() == ascension)) OfferOnlyToQuit();
  Player().Save();
  AskForCloudSave();
  if (isWin) {
    AskForReview();
    OfferNextDifficulty();
  }
  Show("ResultMenu", isWin);
}

void ResultMenuController::ShowOwnRow(bool isWin) {
  const GameState& game = CurrentGame();
  const Held<HighscoreData> run = New<HighscoreData>();
  run->gameMode = game.gameMode;
  // In ascension the level is the score, elsewhere the gold.
  run->score = CurrentMode() == ascension ? AscensionLevel() : Game().gold;
  run->heroName = game.heroData->heroName;
  run->difficulty = game.difficulty;
  // This row is already part of the menu, so it is set up but not created, unlike the rows of the
  // list.
  PlayerResultItemPrefab->Get<ResultMenuItemController>()->Setup(isWin, run);
}

void ResultMenuController::BookWin() {
  const GameState& game = CurrentGame();
  const HeroName hero = game.heroData->heroName;
  DailyQuestManager::Instance->ReportGameWon(Game().gold, hero, game.gameMode, game.difficulty);
  newDifficultyUnlocked =
      Player().ReportGameWon(Game().gold, hero, game.gameMode, game.gameMode->variant, game.difficulty, 0);
  ReportWonRun(CurrentMode() == ascension ? AscensionLevel() : Game().gold);
  if (CurrentMode() == ascension) {
    Player().AddScore(AscensionLevel(), hero, game.gameMode, game.difficulty);
    Player().highscores->IncreaseAscensionHighscoreForHero(hero);
    // Ascension stops here, because what follows compares and adds the gold, and its score is a
    // level that has been added above.
    return;
  }
  // Asked before AddScore below, or the run could be measured against itself. Without a player the
  // check isn't made at all, as nobody would see the floater.
  if (HasPlayer() && Player().CheckForNewHighscore(Game().gold, CurrentMode(), game.difficulty)) {
    const Ref<GameResultMenuFloater> floater =
        Create<GameResultMenuFloater>(ResultFloaterPrefab, FindByTag("UICanvas"));
    floater->object->SetLocalPosition({});
    floater->Setup();
  }
  Player().AddScore(Game().gold, hero, game.gameMode, game.difficulty);
}

void ResultMenuController::AskForReview() {
  GeneralSaveData& counters = *Player().generalSaveData;
  // Only these exact counts ask. Display comes here after a win alone, so a player who loses at 30
  // isn't asked before 60.
  if (!List{30, 60, 100}.Contains(counters.totalGamesPlayed)) return;
  if (counters.rateGameCounter == 3) {
    counters.rateGameCounter = 0;
    Player().Save();
  }
  Device::RequestReview();
}

void ResultMenuController::OfferNextDifficulty() {
  const GameState& game = CurrentGame();
  if (game.gameMode->variant != GameMode::ModeVariant::normal || !newDifficultyUnlocked ||
      game.difficulty >= BallancingData::maxDifficulty)
    return;
  // A game won at difficulty 3 offers 4 on the button. The game's own difficulty stays at 3 until
  // Restart raises it.
  const int next = game.difficulty + 1;
  restartButtonText->SetText(Localization::Get("button.continue") + "<br>" +
                             Localization::Get("game.difficulty") + " " + std::to_string(next));
  Player().UpdateModeDifficulty(CurrentMode(), game.heroData->heroName, next);
}

void ResultMenuController::Restart() {
  // The flag is cleared as it is read, so a second call can't raise the difficulty again: 3
  // becomes 4 and stays there. It has to happen before the base class starts the next run.
  if (std::exchange(newDifficultyUnlocked, false)) ++CurrentGame().difficulty;
  RunEndMenu::Restart();
}

void ResultMenuController::ShowTexts(bool isWin) {
  resultText->SetText(Localization::Get(isWin ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  goldText->SetText(std::to_string(Game().gold));
  currencyText->SetText(std::to_string(Game().totalGoldEarnedFromScoreAndChest));
  scoreNail->SetActive(isWin);
  // A lost run still shows what it earned if a chest was saved.
  currencyNail->SetActive(isWin || Game().hasSavedChest);
}

void ResultMenuController::ShowDifficulty() {
  static const List<GameMode::Mode> withDifficulty{standard, standardDraft, standardConstructed, advanced,
                                                   expert};
  difficultyUI->SetActive(withDifficulty.Contains(CurrentMode()));
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
}

void ResultMenuController::ListHighscores() {
  // Only games of this mode at this difficulty count. Their ranks follow the order of
  // highscoreList, as nothing is sorted here.
  const auto ofThisGame = Player().highscores->highscoreList.Where([](const Held<HighscoreData>& highscore) {
    return highscore->gameMode->mode == CurrentMode() && highscore->difficulty == CurrentGame().difficulty;
  });
  int rank = 0;
  for (const Held<HighscoreData>& highscore : ofThisGame)
    Create<ResultMenuItemController>(ResultItemPrefab, scrollUI->content)->Setup(++rank, highscore);

  // The window takes no more room than it needs.
  LayoutNow(scrollUI->content);
  // The sizes are read after LayoutNow, since the rows have only just been added. A window 400
  // high with 250 of content shrinks to 250; with 900 of content it stays at 400.
  const Vector2 window = scrollUI->object->Size();
  scrollUI->object->SetSize({window.x, std::min(window.y, scrollUI->content->Size().y)});
  // Without a single row the title goes as well.
  if (rank == 0) HideList();
}

void ResultMenuController::HideList() {
  listTitle->SetActive(false);
  scrollUI->object->SetActive(false);
}

void ResultMenuController::OfferOnlyToQuit() {
  restartButton->object->SetActive(false);
  // It stands alone now, so it leaves its place beside the other button.
  quitButton->object->SetLocalX(0);
}
