/*
 * Brings a run to the point where it can be played, and back there after a restart. OnStarted
 * leaves the run to the lesson or starts CoStart, which resets the deck's state and then either
 * loads the save or has the board set up a deck. CoRestartRun and CoRestart both clear the board
 * and enter CoStart again, the first for a new run without its save, the second for the next deck
 * of the same run. `canPlay` is the gate they share: it goes down before the board is cleared and
 * up once the cards are there.
 */
#include "table/run/GameController.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "services/AdPolicyManager.h"
#include "services/AnalyticsManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/ShopController.h"
#include "table/items/InventoryController.h"
#include "table/run/DeckOfDay.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunEvents.h"
#include "table/run/RunStart.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerAbilityController.h"
#include "table/tavern/ClothRollUIController.h"
#include "table/tavern/DadorBeerAnimationController.h"
#include "table/tavern/DadorCollectAnimationController.h"
#include "table/tavern/DealerAnimationController.h"
#include "table/tavern/RollUIAnimationController.h"
#include "table/warning/DeathWarningController.h"

DESCRIBE(GameController)

namespace {

bool HasSavedRun() {
  const Held<GameMode> mode = CurrentGame().gameMode;
  return IsDaily() ? Player().HasSaveGameForDailyWithDate(mode) : Player().HasSaveGameForMode(mode);
}

}  // namespace

void GameController::OnCreated() {
  // The first controller keeps the place; a later one destroys its own object and registers
  // nothing.
  if (Instance) {
    Destroy(object);
    return;
  }
  Instance = this;
}

void GameController::OnDestroyed() {
  // A duplicate destroyed in OnCreated must not clear the entry of the controller that is still in
  // use.
  if (Instance.Get() == this) Instance = nullptr;
}

void GameController::OnStarted() {
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->StopAllMusicEvents();
  originalPositions =
      shakeAnchors.Select([](const Ref<SceneObject>& anchor) { return anchor->AnchoredPosition(); });
  const bool isLesson = IsTutorial() && Records().tutorialData->hasActiveTutorial;
  if (isLesson)
    RunEvents::OnLessonDue.Raise();  // it sets up the run itself
  else if (const Held<ActiveSaveGame> saved = Player().GetSaveGameForMode(CurrentGame().gameMode)) {
    // Its room and its dealer are there before the cards are back.
    CurrentGame().tavernIndex = saved->gameState->tavernIndex;
    uiController->dealerAnimationName = saved->gameState->gameSaveData->dealerAnimationName;
  }
  Start(uiController, uiController->CoSetupTavernBg());
  if (!isLesson) Start(this, CoStart(false));
  Start(this, CoGameplayTimerTick());
}

Co GameController::CoStart(bool continuedFromPreviousDeck) {
  if (!GameDataManager::Instance->isInit) co_await Until([] { return GameDataManager::Instance->isInit; });
  canPlay = gameHasEnded = heroIsDead = isDeckCounted = dadorAnimationPlaying = false;
  showResult = nullptr;
  boardController->revealedMonsterCards = 0;
  turn = 0;
  hasUsedSpellCard = false;
  spellCardsUsed.Clear();
  crateCardsOpened = 0;
  uiController->SetupDealerAnimation();

  // Between two decks a save may well exist, but it must not be loaded: the run simply goes on
  // with what is in memory.
  const bool isResumed = !continuedFromPreviousDeck && HasSavedRun();
  // This has to come before the load, because it zeroes the gold and the statistics and would wipe
  // what the save brings back.
  if (!continuedFromPreviousDeck) BeginRun(isResumed);
  clothRollUIController->SetRollAnimToOffset(0);
  if (isResumed) {
    co_await gameSaveController->CoLoadGameState();
    isDeckCounted = GameIsWon();  // the save with its cleared table counted it
    Start(this, rollUIAnimationController->CoDisplayRollAnimation());
    uiController->UpdateUI();
    canPlay = canUseTap = true;
    if (LoadManager::Instance)
      Start(LoadManager::Instance, LoadManager::Instance->CoHideLoadOverlay(350, true));
  } else {
    co_await boardController->CoSetup(continuedFromPreviousDeck);
    uiController->UpdateUI();
    canPlay = canUseTap = true;
    // Lives to the end of this block, so it spans both the payment and the first save.
    const OneSave together;
    // `payEntry` is emptied before it is called, so the entry is paid once: the next deck or a
    // restart finds nothing left to pay.
    if (const std::function<void()> pay = std::exchange(CurrentGame().payEntry, nullptr)) pay();
    gameSaveController->SaveGameState();
  }
  boardController->ToggleLaneDragAreas(false);
  boardController->TogglePlayerSlotAreas(false);
  boardController->UpdateDraggableCards();
  uiController->UpdateUI();
  boardController->canUpdateBoardStatus = true;
  EndIfDecided();  // a run that was left while its deck ended goes on there
  co_await NextFrame();
}

void GameController::BeginRun(bool isResumed) {
  const GameState& game = CurrentGame();
  if (FMODAudioManager::Instance) {
    FMODAudioManager::Instance->StopAllMusicEvents();
    FMODAudioManager::Instance->PlayGamePlayMusic(*game.gameMode);
  }
  // A resumed run only gets its challenge back. It isn't reported as a new start, and its hero
  // isn't reset.
  if (isResumed) {
    if (const Held<ChallengeData> challenge = ChallengesManager::ChallengeOf(*game.gameMode))
      ChallengesManager::Instance->currentChallengeData = challenge;
  } else {
    Player().ReportGameStarted(game.gameMode, game.heroData);
    if (AnalyticsManager::Instance)
      AnalyticsManager::Instance->ReportGameStart(CurrentMode(), game.heroData->heroName, game.difficulty);
    game.heroData->Reset();
  }
  hasSavedChest = false;
  gold = totalGoldEarnedFromScoreAndChest = 0;
  boardController->currentDeckIndex = 0;
  // Assigns through the base class, so just the RunStatistics part is cleared and the controller's
  // own fields keep their values.
  static_cast<RunStatistics&>(*this) = {};
  const int seed = RunStart::wanted.seed;
  // Zero means that no particular seed is wanted: a seed of 7 gives SeededRandom(7), while 0 gives
  // a default one.
  generalSeededRandom = seed != 0 ? SeededRandom(seed) : SeededRandom();
  SeedDeckOfDay();
}

Co GameController::CoRestartRun() {
  canPlay = false;
  dadorBeerAnimationController->PlayAnimation(DadorBeerAnimationController::AnimationType::clear);
  const Held<GameMode> mode = CurrentGame().gameMode;
  // The save must be read before it is deleted below: its mode and hero decide whose delve level
  // goes down.
  if (const Held<ActiveSaveGame> saved = Player().GetSaveGameForMode(mode)) {
    const GameMode::Mode savedMode = saved->activeSaveGameMode->mode;
    if (IsDelve(savedMode))
      Player().highscores->DecreaseDelveLevelForModeAndHero(savedMode, saved->gameState->heroData->heroName);
  }
  // If the save were still there, CoStart(false) would find it and resume the old run instead of
  // beginning a new one.
  Player().DeleteGameSaveForMode(mode);
  co_await boardController->CoClearBoard();
  Start(this, CoStart(false));
  co_await NextFrame();
}

Co GameController::CoRestart() {
  canPlay = false;
  dadorBeerAnimationController->PlayAnimation(DadorBeerAnimationController::AnimationType::clear);
  co_await boardController->CoClearBoard();
  // With true, CoStart skips BeginRun, so gold, statistics, deck index and random sequence carry
  // over into the next deck.
  Start(this, CoStart(true));
  co_await NextFrame();
}

// Started once, in OnStarted and not in CoStart, so restarts don't add a second ticker that would
// count each second twice.
Co GameController::CoGameplayTimerTick() {
  for (;;) {
    co_await Seconds(1);
    if (!IsTutorial() && AdPolicyManager::Instance) AdPolicyManager::Instance->AddGameplayTime(1);
  }
}

Co GameController::CoWaitForAllCoroutines(List<Co> routines) {
  co_await CoTogether(this, std::move(routines));
}
