/*
 * Leads the player into a day's run and brings its result to the server. A start goes on with a
 * saved run if it can; otherwise it asks the ranking, registers the day, takes the price, and only
 * then builds the game and loads the scene. At the end KeepResult stores the result, and
 * CoEndDailyGame sends it and drops it once it is accepted. Both ways share the player's records,
 * where saved runs, paid days and untold results are found by the day's written date.
 */
#include <algorithm>

#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "app/WaitOverlay.h"
#include "gamedata/DailyDate.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/DailyResultData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/DailyResultMenuController.h"
#include "table/daily/UsernameMenuController.h"

namespace {

Held<DailyResultData> UntoldResultOf(const DateTime& day) {
  return Records().untoldDailyResults.Find(
      [date = WriteDailyDate(day)](const auto& result) { return IsSameDailyDate(result->date, date); });
}

// Compares the written text and doesn't read it as a date, so entries with an unreadable date can
// be removed as well.
void ForgetResult(const std::string& date) {
  Records().untoldDailyResults.RemoveAll(
      [&](const Held<DailyResultData>& result) { return result->date == date; });
}

// The weekly trial deletes those of old weeks, but not where the date can never be trusted.
void MakeRoomForRun() {
  constexpr int most = 14;
  const auto isDaily = [](const Held<ActiveSaveGame>& run) {
    return run->activeSaveGameMode->variant == GameMode::ModeVariant::daily;
  };
  List<Held<ActiveSaveGame>>& runs = Records().activeSaveGames;
  // Runs of other modes are neither counted nor removed. At 14 daily runs one goes, which leaves
  // 13 and room for the one about to start.
  if (runs.CountOf(isDaily) >= most) runs.Remove(runs.Find(isDaily));  // the one left longest ago
}

}  // namespace

// ---------------------------------------------------------------- the way into a run

Co DailyGameManager::CoStartDailyGame() {
  co_await CoUpdateSchedule();
  co_await CoStartDailyGameForDate(currentDate, {});
}

Co DailyGameManager::CoStartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay) {
  // Comes first because a saved run needs neither the server nor a price; all that follows may
  // need one of them.
  if (GoOnWithSavedRun(dateToPlay)) co_return;
  if (HasUntoldResult(dateToPlay)) {  // there is no second try: whoever asked looks at the ranking again
    co_await WaitOverlay::CoWaitWithCross(CoTellGameAnew(dateToPlay));
    co_return;
  }
  if (Records().userID.empty()) {
    const Held<UsernameMenuController> menu = Create<UsernameMenuController>(UsernameMenuPrefab).Get();
    menu->Display(UsernameMenuController::UserNameMenuType::setup);
    co_await Until([menu] { return menu->isDone; });
    // The menu being done doesn't mean that an id was given, and without one the server can't
    // register the player.
    if (Records().userID.empty()) co_return;
  }
  // A day already paid for may still be started after its week, and a start without a price has
  // nothing to refuse.
  if (pay && !IsPaid(dateToPlay) && IsTooLateFor(dateToPlay)) co_return;
  co_await WaitOverlay::CoWaitWithCross(CoCheckForPlayed(dateToPlay, pay));
}

Co DailyGameManager::CoRestartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay) {
  co_await WaitOverlay::CoWaitWithCross(CoClearAndStart(dateToPlay, pay));
}

Held<ActiveSaveGame> DailyGameManager::SavedRunOf(const DateTime& day) const {
  return Records().activeSaveGames.Find([&](const Held<ActiveSaveGame>& run) {
    return run->activeSaveGameMode->variant == GameMode::ModeVariant::daily &&
           IsSameDailyDate(run->gameState->dateTimeString, WriteDailyDate(day));
  });
}

bool DailyGameManager::GoOnWithSavedRun(const DateTime& day) {
  const Held<ActiveSaveGame> run = SavedRunOf(day);
  if (!run) return false;
  // Kept to be put back, since the saved run takes the player's state before it is known to be
  // compatible.
  const Held<GameState> before = Player().gameState;
  Player().gameState = Clone(run->gameState);
  if (Player().IsSaveGameCompatible(run->activeSaveGameMode)) {
    LoadManager::Instance->LoadScene("GameScene", 350);
    return true;
  }
  Player().gameState = before;  // one of another version has been deleted
  return false;
}

Co DailyGameManager::CoCheckForPlayed(DateTime dateToPlay, std::function<void()> pay) {
  bool isWon = false;
  co_await CoCheckIfPlayerHasPlayedDailyGame(dateToPlay, [&isWon](bool won) { isWon = won; });
  // A day that is won gets no second registration; its ranking opens instead.
  if (isWon) {
    DisplayDailyHighscoreList(dateToPlay);
    co_return;
  }
  // CoRegister runs in its own routine and may finish after the player has broken off the wait. It
  // then writes to the shared flag, where a local variable of this coroutine would be gone.
  const auto isRegistered = std::make_shared<bool>(false);
  co_await Start(this, CoRegister(dateToPlay, pay, isRegistered));
  if (*isRegistered) SetupAndStartDailyGame(false, dateToPlay);
}

Co DailyGameManager::CoClearAndStart(DateTime dateToPlay, std::function<void()> pay) {
  const auto isCleared = std::make_shared<bool>(false);
  co_await Start(this, CoClear(dateToPlay, pay, isCleared));
  // The price is left empty because CoClear has taken it. Should the registration fail now, the
  // day is still marked as paid, and a later start costs nothing.
  if (*isCleared) co_await CoCheckForPlayed(dateToPlay, {});
}

// ---------------------------------------------------------------- what a day costs

// A question may have been open from Sunday to Monday. A clock can be wrong, the phone's or a server's.
bool DailyGameManager::IsTooLateFor(const DateTime& day) {
  // The earlier of the two dates counts, so a week is over only when both say so: for a Sunday's
  // game, one clock at Monday and one at Sunday still let the player in.
  const DateTime today = std::min(Player().Today(), DateTime::Now());
  if (WeeklyRewardData::MondayOf(day) >= WeeklyRewardData::MondayOf(today)) return false;
  UIUtility::DisplayNativeMessage(Localization::Get("Weekly.name"), Localization::Get("daily.ended"));
  return true;
}

// The server does what it was asked also for a player who has lost his patience meanwhile. So these go on
// without him: he pays once, and can begin the day's game later.

bool DailyGameManager::IsPaid(const DateTime& day) const {
  return Records().paidDailyGames.Contains(WriteDailyDate(day));
}

void DailyGameManager::PayOnce(const DateTime& day, const std::function<void()>& pay) {
  // The mark in the records, not the caller, prevents a second payment when a start is tried
  // again.
  if (!pay || IsPaid(day)) return;
  const OneSave together;
  constexpr int most = 14;  // nobody goes on with a game of a past week
  List<std::string>& paid = Records().paidDailyGames;
  pay();
  // New days go to the end, so the first is the one paid longest ago, and the list never grows
  // past 14.
  if (paid.Count() >= most) paid.RemoveAt(0);
  paid.Add(WriteDailyDate(day));
}

Co DailyGameManager::CoRegister(DateTime day, std::function<void()> pay, std::shared_ptr<bool> isDone) {
  co_await CoRegisterDailyGame(day, [isDone](bool isRegistered) { *isDone = isRegistered; });
  if (*isDone)
    PayOnce(day, pay);
  else
    Log("Error: Could not register Daily.");
}

// A row that isn't there any more can't be removed, and needn't be: an answer may have been lost.
Co DailyGameManager::CoClear(DateTime day, std::function<void()> pay, std::shared_ptr<bool> isDone) {
  ForgetResult(WriteDailyDate(day));  // the server has taken it, perhaps without the phone knowing
  Player().Save();
  co_await CoRemoveScoreForDate(day, [isDone](bool isRemoved) { *isDone = isRemoved; });
  // The removal counts as done if a ranking arrives without the player in it. If none arrives, the
  // flag stays false and nothing is paid.
  if (!*isDone)
    co_await CoGetDailyHighscoreDataWithDate(day, [isDone](const Held<DailyHighscoreData>& ranking) {
      *isDone = ranking && !ranking->dailyHighscoreData.Any(IsPlayer);
    });
  if (*isDone) PayOnce(day, pay);
}

void DailyGameManager::SetupAndStartDailyGame(bool isReplay, DateTime dayToPlay) {
  // Needs the schedule, as the entry is read without a check. A registered day has one, because
  // CoRegisterDailyGame refuses a day without a game.
  const Held<DailyGameData> entry = GameOf(dayToPlay);
  const Held<GameState> game = New<GameState>();
  game->gameMode = New<GameMode>(entry->Mode, GameMode::ModeVariant::daily);
  // The run gets its own copy of the hero, apart from the game data that other runs start from.
  game->CreateHeroData(Clone(GameDataManager::Instance->GetHeroDataFromHeroName(entry->HeroName)));
  game->difficulty = entry->Difficulty;
  game->dateTimeString = WriteDailyDate(dayToPlay);
  ForgetResult(game->dateTimeString);
  MakeRoomForRun();
  Player().gameState = game;
  Records().currentDate = game->dateTimeString;
  Records().isDailyReplay = isReplay;
  Player().Save();
  LoadManager::Instance->LoadScene("GameScene", 350);
}

// Goes on with a saved run of that day or begins a new one marked as a replay, without registering
// or paying.
void DailyGameManager::Replay(DateTime dayToPlay) {
  if (!GoOnWithSavedRun(dayToPlay)) SetupAndStartDailyGame(true, dayToPlay);
}

void DailyGameManager::DisplayDailyHighscoreList(DateTime day) {
  Create<DailyResultMenuController>(DailyResultMenuPrefab)->Display(day);
}

// ---------------------------------------------------------------- how it ended

void DailyGameManager::OnStarted() {
  UpdateSchedule();
  // Both routines run side by side; this one waits for the schedule that the other fetches.
  Start(this, CoTellOldResults());
}

// Must be called while the player's state is still that of the ended run. An earlier result of the
// same day is replaced, so a day has at most one waiting.
void DailyGameManager::KeepResult(bool isWin, int score) {
  const GameState& run = *Player().gameState;
  ForgetResult(run.dateTimeString);
  // The payment covers one game: once it is over, a restart costs again.
  Records().paidDailyGames.Remove(run.dateTimeString);
  const Held<DailyResultData> result = New<DailyResultData>();
  result->date = run.dateTimeString;
  result->isWin = isWin;
  result->score = score;
  result->heroEquipmentData->HeroName = run.heroData->heroName;
  result->heroEquipmentData->cardNames = run.heroData->currentSpellCards;
  result->heroEquipmentData->itemNames = run.heroData->currentInventoryItems;
  Records().untoldDailyResults.Add(result);
  Player().Save();
}

bool DailyGameManager::HasUntoldResult(const DateTime& day) const { return bool(UntoldResultOf(day)); }

Co DailyGameManager::CoEndDailyGame(DateTime day, std::function<void(bool)> callback) {
  const Held<DailyResultData> result = UntoldResultOf(day);
  // Nothing to tell also calls back with false, the same as a refusal.
  if (!result) {
    callback(false);
    co_return;
  }
  co_await CoCompleteDailyGame(
      day, result->isWin, result->score, result->heroEquipmentData, [=, this](bool isAccepted) {
        // The entry may have been forgotten while the request was under way; then there is nothing
        // to save. A refused result stays for a later try.
        if (isAccepted && Records().untoldDailyResults.Remove(result)) Player().Save();
        if (isAccepted) Start(this, CoCheckForWeeklyCompleted(day));  // also when nobody waits any more
        callback(isAccepted);
      });
}

// A server that has lost the game's beginning takes no end without one.
Co DailyGameManager::CoTellGameAnew(DateTime day) {
  // The answer is ignored: the day may be registered already, and the result is sent in either
  // case.
  co_await CoRegisterDailyGame(day, [](bool) {});
  co_await CoEndDailyGame(day, [](bool) {});
}

Co DailyGameManager::CoTellOldResults() {
  // Records and schedule must be there, because registering anew looks up the day's mode.
  co_await Until([this] { return PersistentDataManager::Instance && Player().isInit && isInit; });
  // Goes through a copy, since results are removed from the records during the loop.
  for (const Held<DailyResultData>& result : List(Records().untoldDailyResults)) {
    DateTime day;
    if (!ReadDailyDate(result->date, day)) {
      // A date that can't be read names no day to the server, so the entry would wait for ever.
      ForgetResult(result->date);
      continue;
    }
    co_await CoEndDailyGame(day, [](bool) {});
    // Still untold means that the server didn't accept it. One more try follows with a new
    // registration; if that fails too, the result stays in the records.
    if (HasUntoldResult(day)) co_await CoTellGameAnew(day);
  }
}
