#pragma once
#include <functional>

#include "live/DailyHighscoreData.h"
#include "platform/base/DateTime.h"
#include "platform/objects/Component.h"

struct DailyGameData;

// The game that is the same for everybody on a day, and its ranking on our server. For now no day has a game
// yet: nobody can register for one.
class DailyGameManager : public Manager<DailyGameManager> {
 public:
  DateTime currentDate;                     // local; today for the daily game and the weekly trial
  List<Held<DailyGameData>> dailyGameData;  // of the year of `currentDate`, from the first of January

  Held<DailyGameData> GameOf(const DateTime& date) const;  // absent as long as there is no schedule
  Co CoCheckForWeeklyCompleted();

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
  Co CoCheckIfPlayerHasPlayedDailyGameThisWeek(std::function<void(bool)> callback);
  // From the latest such day on or before the date up to the date; 0 is Sunday.
  static List<DateTime> GetPastDatesOfWeek(DateTime currentDate, int startOfWeek);
  FIELDS(DailyGameManager)
};
