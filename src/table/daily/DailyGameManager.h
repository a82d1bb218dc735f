#pragma once
#include <functional>

#include "platform/base/DateTime.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "table/daily/DailyHighscoreData.h"

struct ActiveSaveGame;
struct CardData;
struct DailyGameData;

// The game that is the same for everybody on a day: the year's schedule, the way into a day's run, and its
// ranking on our server. The weekly trial is made of seven of them.
class DailyGameManager : public Manager<DailyGameManager> {
 public:
  DateTime currentDate;                     // local; today for the daily game and the weekly trial
  bool isDateTrusted = false;               // it came from a server: only then is what is over deleted
  List<Held<DailyGameData>> dailyGameData;  // of the year of `currentDate`, from the first of January
  bool isInit = false;                      // the schedule is there
  Template UsernameMenuPrefab{"UsernameMenu"}, DailyResultMenuPrefab{"DailyResultMenu"};

  // ---- the schedule (DailySchedule.cpp)
  void UpdateSchedule();  // takes the trusted date anew
  Co CoUpdateSchedule();
  void Generate(DateTime currentYear);
  Held<DailyGameData> GameOf(const DateTime& date) const;  // absent as long as there is no schedule

  // ---- the way into a run (DailyStart.cpp). What it costs is taken by `pay` when the server has registered
  // the day, or has cleared it for a restart; then the day stays paid until its game is over. A run that
  // goes on needs no server, and costs nothing.
  Co CoStartDailyGame();  // spare
  Co CoStartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay);
  Co CoRestartDailyGameForDate(DateTime dateToPlay, std::function<void()> pay);
  void SetupAndStartDailyGame(bool isReplay, DateTime dayToPlay);
  void Replay(DateTime dayToPlay);
  void DisplayDailyHighscoreList(DateTime day);
  Held<ActiveSaveGame> SavedRunOf(const DateTime& day) const;
  bool IsPaid(const DateTime& day) const;
  static bool IsTooLateFor(const DateTime& day);  // to pay for it: its week is over, and the player is told
  void PayOnce(const DateTime& day, const std::function<void()>& pay);

  // ---- how a day's game ended (DailyStart.cpp). It is kept with the end of the run until the server has
  // taken it, at the latest after the next start: neither a win nor a loss goes with the app.
  void KeepResult(bool isWin, int score);  // of the present run
  bool HasUntoldResult(const DateTime& day) const;
  Co CoEndDailyGame(DateTime day, std::function<void(bool)> callback);  // tells it, if there is one

  // ---- the week (DailyWeek.cpp)
  // A player who has won all games of that day's week gets chests, once.
  Co CoCheckForWeeklyCompleted(DateTime day);
  static int CountWins(const List<Held<DailyHighscoreData>>& week);  // the player's
  static List<Held<CardData>> ChestsOfWeek(int seed);
  static Co CoWeeklyRewardAnimation(int seed);  // gives the chests, saves, and waits until they are opened

  // ---- the exchange with the server (DailyExchange.cpp); each calls back once
  Co CoRegisterDailyGame(DateTime dayToPlay, std::function<void(bool)> callback);
  Co CoCompleteDailyGame(DateTime dateToPlay, bool isWin, int64_t score,
                         Held<HeroEquipmentData> heroEquipmentData, std::function<void(bool)> callback);
  Co CoRemoveScoreForDate(DateTime dateToPlay, std::function<void(bool)> callback);
  // Absent when it could not be had. No row in it is absent, but what a row holds may be.
  Co CoGetDailyHighscoreDataWithDate(DateTime date, std::function<void(Held<DailyHighscoreData>)> callback);
  // In the order in which the answers came, without those that failed.
  Co CoGetScoresForWeek(List<DateTime> daysOfWeek,
                        std::function<void(List<Held<DailyHighscoreData>>)> ReturnData);
  // Whether the player has won that day's game.
  Co CoCheckIfPlayerHasPlayedDailyGame(DateTime dateToCheck, std::function<void(bool)> callback);
  Co CoCheckIfPlayerHasPlayedDailyGameThisWeek(std::function<void(bool)> callback);  // spare
  // From the latest such day on or before the date up to the date; 0 is Sunday.
  static List<DateTime> GetPastDatesOfWeek(DateTime currentDate, int startOfWeek);
  FIELDS(DailyGameManager)

 protected:
  void OnStarted() override;

 private:
  bool GoOnWithSavedRun(const DateTime& day);
  Co CoCheckForPlayed(DateTime dateToPlay, std::function<void()> pay);
  Co CoClearAndStart(DateTime dateToPlay, std::function<void()> pay);
  Co CoRegister(DateTime day, std::function<void()> pay, std::shared_ptr<bool> isDone);
  Co CoClear(DateTime day, std::function<void()> pay, std::shared_ptr<bool> isDone);
  Co CoTellGameAnew(DateTime day);
  Co CoTellOldResults();
  Routine scheduling;
};
