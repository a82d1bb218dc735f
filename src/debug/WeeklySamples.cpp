#include "debug/Sample.h"
#include "live/DailyGameManager.h"
#include "live/DailyResultMenuController.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyMenuController.h"
#include "playerdata/PersistentDataManager.h"
#include "standins/ServerStandIn.h"

namespace {

// The player has won on Monday, lost on Tuesday, and left a game on the day after.
ServerStandIn& PlayThisWeek() {
  using Equipment = HeroEquipmentData;
  ServerStandIn& server = ServerStandIn::ForSample();
  server.players = 120;
  GeneralSaveData& player = *PersistentDataManager::Instance->generalSaveData;
  player.userID = "me";
  player.userName = "Ann";
  const List<DateTime> days = WeeklyMenuController::GetWeekDays(DateTime::Now());
  for (int i = 0; i < 3; ++i) {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = player.userID;
    row->username = player.userName;
    row->hasCompletedGame = i < 2;
    row->isWin = i == 0;
    row->score = 88;
    row->heroEquipmentData = New<Equipment>();
    server.Ranking(days[i]).Insert(i == 0 ? 14 : server.Ranking(days[i]).Count(), row);
  }
  return server;
}

const Sample week("WeeklyMenu", "MainScene", [] {
  PlayThisWeek();
  Create<WeeklyMenuController>("WeeklyMenu")->Display();
});
const Sample weekRanking("WeeklyLeaderboardMenu", "MainScene", [] {
  PlayThisWeek();
  Create<WeeklyLeaderboardMenuController>("WeeklyLeaderboardMenu")->Display();
});

void ShowDay(int day, ServerStandIn::Trouble trouble = ServerStandIn::Trouble::None) {
  PlayThisWeek().SetTrouble(trouble, "GetDailyLeaderboard");
  Create<DailyResultMenuController>("DailyResultMenu")
      ->Display(WeeklyMenuController::GetWeekDays(DateTime::Now())[day]);
}
const Sample dayRanking("DailyResultMenu", "MainScene", [] { ShowDay(0); });
const Sample dayLost("DailyResultMenu.lost", "MainScene", [] { ShowDay(1); });
const Sample dayEmpty("DailyResultMenu.empty", "MainScene",
                      [] { ShowDay(0, ServerStandIn::Trouble::Empty); });
const Sample dayWaiting("DailyResultMenu.loading", "MainScene",
                        [] { ShowDay(0, ServerStandIn::Trouble::Silent); });
const Sample dayFailed("DailyResultMenu.failed", "MainScene",
                       [] { ShowDay(0, ServerStandIn::Trouble::NoConnection); });

}  // namespace
