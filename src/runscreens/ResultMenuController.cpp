#include "runscreens/ResultMenuController.h"

#include "app/FMODAudioManager.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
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
  if (isWin) {
    BookWin();
  } else if (FMODAudioManager::Instance) {
    FMODAudioManager::Instance->StopAllMusicEvents();
    FMODAudioManager::Instance->PlayMusicEvent(MusicName::GameFailed);
  }
  ShowTexts(isWin);
  ShowDifficulty();
  if (IsDaily())
    HideList();
  else
    ListHighscores();
  if (IsDaily() || (isWin && CurrentMode() == ascension)) OfferOnlyToQuit();
  Player().Save();
  Show("ResultMenu", isWin);
}

void ResultMenuController::ShowOwnRow(bool isWin) {
  const GameState& game = CurrentGame();
  const Held<HighscoreData> run = New<HighscoreData>();
  run->gameMode = game.gameMode;
  run->score = CurrentMode() == ascension ? AscensionLevel() : Game().gold;
  run->heroName = game.heroData->heroName;
  run->difficulty = game.difficulty;
  PlayerResultItemPrefab->Get<ResultMenuItemController>()->Setup(isWin, run);
}

void ResultMenuController::BookWin() {
  const GameState& game = CurrentGame();
  const HeroName hero = game.heroData->heroName;
  if (CurrentMode() == ascension) {
    Player().AddScore(AscensionLevel(), hero, game.gameMode, game.difficulty);
    Player().highscores->IncreaseAscensionHighscoreForHero(hero);
    return;
  }
  if (HasPlayer() && Player().CheckForNewHighscore(Game().gold, CurrentMode(), game.difficulty)) {
    const Ref<GameResultMenuFloater> floater =
        Create<GameResultMenuFloater>(ResultFloaterPrefab, FindByTag("UICanvas"));
    floater->object->SetLocalPosition({});
    floater->Setup();
  }
  Player().AddScore(Game().gold, hero, game.gameMode, game.difficulty);
}

void ResultMenuController::ShowTexts(bool isWin) {
  resultText->SetText(Localization::Get(isWin ? "resultmenu.headline.win" : "resultmenu.headline.lose"));
  goldText->SetText(std::to_string(Game().gold));
  currencyText->SetText(std::to_string(Game().totalGoldEarnedFromScoreAndChest));
  scoreNail->SetActive(isWin);
  currencyNail->SetActive(isWin || Game().hasSavedChest);
}

void ResultMenuController::ShowDifficulty() {
  static const List<GameMode::Mode> withDifficulty{standard, standardDraft, standardConstructed, advanced,
                                                   expert};
  difficultyUI->SetActive(withDifficulty.Contains(CurrentMode()));
  difficultyText->SetText(std::to_string(CurrentGame().difficulty));
}

void ResultMenuController::ListHighscores() {
  const auto ofThisGame = Player().highscores->highscoreList.Where([](const Held<HighscoreData>& highscore) {
    return highscore->gameMode->mode == CurrentMode() && highscore->difficulty == CurrentGame().difficulty;
  });
  int rank = 0;
  for (const Held<HighscoreData>& highscore : ofThisGame)
    Create<ResultMenuItemController>(ResultItemPrefab, scrollUI->content)->Setup(++rank, highscore);

  // The window takes no more room than it needs.
  LayoutNow(scrollUI->content);
  const Vector2 window = scrollUI->object->Size();
  scrollUI->object->SetSize({window.x, std::min(window.y, scrollUI->content->Size().y)});
  if (rank == 0) HideList();
}

void ResultMenuController::HideList() {
  listTitle->SetActive(false);
  scrollUI->object->SetActive(false);
}

void ResultMenuController::OfferOnlyToQuit() {
  restartButton->object->SetActive(false);
  quitButton->object->SetLocalX(0);
}
