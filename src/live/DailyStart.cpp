/*
 * Brings the player into the daily run of a given date and settles the week's reward. A start
 * first makes sure that there is a user ID, then continues a saved run of that date, shows the
 * results if the day is won, or registers the game, lets the caller's pay function run and loads a
 * fresh state. The steps report through callbacks that set a local flag, which is read once the
 * wait is over. Saved runs and dates meet as the text that WriteDailyDate makes.
 */
#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "app/WaitOverlay.h"
#include "app/settings/UsernameMenuController.h"
#include "board/GameDataManager.h"
#include "live/DailyGameManager.h"
#include "live/DailyResultMenuController.h"
#include "live/InternetUtility.h"
#include "live/WeeklyRewardData.h"
#include "live/weekly/WeeklyMenuController.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/Player.h"
#include "run/DailyDate.h"

namespace {

// Keeps the player's fingers off as long as it exists.
struct Busy {
  WaitOverlay overlay;
  Busy() { UIUtility::ToggleButtons(false, "button"); }
  // Runs on each way out of the coroutine that holds it, an early co_return included, so the
  // buttons come back when a start fails too.
  ~Busy() { UIUtility::ToggleButtons(true, "button"); }
};

// Null when there is none; a daily run of another date doesn't count.
Held<ActiveSaveGame> SavedRunOf(const DateTime& date) {
  return Player().generalSaveData->activeSaveGames.Find([&](const Held<ActiveSaveGame>& run) {
    return run->activeSaveGameMode->variant == GameMode::ModeVariant::daily &&
           IsSameDailyDate(run->gameState->dateTimeString, WriteDailyDate(date));
  });
}

}  // namespace

// ---------------------------------------------------------------- the way into a run

Co DailyGameManager::CoStartDailyGame() {
  co_await CoUpdateSchedule();
  co_await CoStartDailyGameForDate(currentDate, {});
}

// The date and pay are taken by value, because they must last through the waits. An empty pay
// means that the start costs nothing.
Co DailyGameManager::CoStartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay) {
  if (Player().generalSaveData->userID.empty()) {
    const Held<UsernameMenuController> menu = Create<UsernameMenuController>(UsernameMenuPrefab).Get();
    menu->Display(UsernameMenuController::UserNameMenuType::setup);
    co_await Until([menu] { return menu->isDone; });
    // Still no ID after the menu is done: the player has turned back, and nothing begins.
    if (Player().generalSaveData->userID.empty()) co_return;
  }
  co_await CoCheckForPlayed(dateToPlay, pay);
}

Co DailyGameManager::CoRestartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay) {
  const Busy busy;
  bool isRemoved = false;
  // The score has to go first, or the check that follows could find the day won and show the
  // results instead of a new run.
  co_await CoRemoveScoreForDate(dateToPlay, [&isRemoved](bool isDone) { isRemoved = isDone; });
  if (isRemoved) co_await CoCheckForPlayed(dateToPlay, pay);
}

Co DailyGameManager::CoCheckForPlayed(DateTime dateToPlay, std::function<void()> pay) {
  const Busy busy;
  bool isWon = false;
  co_await CoCheckIfPlayerHasPlayedDailyGame(dateToPlay, [&isWon](bool won) { isWon = won; });

  // A saved run comes before the question of a win, and before registering and paying. Its state
  // is put in place for the compatibility check; if that fails, the former state returns and the
  // way goes on as if there had been no run.
  if (const Held<ActiveSaveGame> run = SavedRunOf(dateToPlay)) {
    const Held<GameState> before = Player().gameState;
    Player().gameState = Clone(run->gameState);
    if (Player().IsSaveGameCompatible(run->activeSaveGameMode)) {
      LoadManager::Instance->LoadScene("GameScene", 350);
      co_return;
    }
    Player().gameState = before;  // one of another version has been deleted
  }
  if (isWon) {
    DisplayDailyHighscoreList();
    co_return;
  }
  bool isRegistered = false;
  co_await CoRegisterDailyGame(dateToPlay, [&isRegistered](bool isDone) { isRegistered = isDone; });
  // Leaving here, before pay, keeps a failed registration free of charge.
  if (!isRegistered) {
    Log("Error: Could not register Daily.");
    co_return;
  }
  if (pay) pay();  // from now on the day can be continued for nothing
  SetupAndStartDailyGame(false, dateToPlay);
}

void DailyGameManager::SetupAndStartDailyGame(bool isReplay, DateTime dayToPlay) {
  // Needs an entry for the day, which gives mode, hero and difficulty. The hero data is cloned, so
  // that the run changes its own copy, and all is saved before the scene loads.
  const Held<DailyGameData> entry = GameOf(dayToPlay);
  const Held<GameState> game = New<GameState>();
  game->gameMode = New<GameMode>(entry->Mode, GameMode::ModeVariant::daily);
  game->CreateHeroData(Clone(GameDataManager::Instance->GetHeroDataFromHeroName(entry->HeroName)));
  game->difficulty = entry->Difficulty;
  game->dateTimeString = WriteDailyDate(dayToPlay);
  Player().gameState = game;
  Player().generalSaveData->currentDate = game->dateTimeString;
  Player().generalSaveData->isDailyReplay = isReplay;
  Player().Save();
  LoadManager::Instance->LoadScene("GameScene", 350);
}

void DailyGameManager::Replay(DateTime dayToPlay) {
  const Held<ActiveSaveGame> old = SavedRunOf(dayToPlay);
  if (old) Player().generalSaveData->activeSaveGames.Remove(old);  // or the new run would go on with it
  SetupAndStartDailyGame(true, dayToPlay);
}

void DailyGameManager::DisplayDailyHighscoreList() {
  Create<DailyResultMenuController>(DailyResultMenuPrefab)->Display(currentDate);
}

// ---------------------------------------------------------------- the week

Co DailyGameManager::CoCheckForWeeklyCompleted() {
  int wins = 0;
  co_await CoGetScoresForWeek(
      WeeklyMenuController::GetWeekDays(currentDate),
      [&wins](const List<Held<DailyHighscoreData>>& week) { wins = WeeklyMenuController::CountWins(week); });
  Log("Won games: " + std::to_string(wins));
  if (wins >= 7) {
    Player().unlocks->CompleteAchievement(AchievementData::AchievementName::achievement21, true);
    // Pay decides whether the animation plays; the achievement is completed on each call with
    // seven wins, paid or not.
    if (WeeklyMenuController::Pay(currentDate))
      co_await WeeklyMenuController::CoWeeklyRewardAnimation(WeeklyRewardData::GetWeekNumber(currentDate));
  }
  co_await Seconds(1);
}
