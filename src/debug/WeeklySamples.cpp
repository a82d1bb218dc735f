#include "app/WaitOverlay.h"
#include "debug/Sample.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyMenuController.h"
#include "live/weekly/WeeklyRewardMenuController.h"
#include "mainmenu/MainController.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "standins/ServerStandIn.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/DailyResultMenuController.h"

namespace {

// The player has won on Monday, lost on Tuesday, and left a game on the day after.
ServerStandIn& PlayThisWeek() {
  using Equipment = HeroEquipmentData;
  // Returned at the end, so that each caller can add its trouble to the same server.
  ServerStandIn& server = ServerStandIn::ForSample();
  server.players = 120;
  GeneralSaveData& player = Records();
  // The same id and name go into the rows below, which ties them to this player.
  player.userID = "me";
  player.userName = "Ann";
  const List<DateTime> days = WeeklyRewardData::GetWeekDays(DateTime::Now());
  for (int i = 0; i < 3; ++i) {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = player.userID;
    row->username = player.userName;
    // Day 0 is completed and won, day 1 completed but not won, day 2 neither.
    row->hasCompletedGame = i < 2;
    row->isWin = i == 0;
    row->score = 88;
    row->heroEquipmentData = New<Equipment>();
    // The win goes in at index 14, the fifteenth place, so that ranking must already hold at least
    // 14 rows. The other two are added behind the last row.
    server.Ranking(days[i]).Insert(i == 0 ? 14 : server.Ranking(days[i]).Count(), row);
  }
  return server;
}

using Trouble = ServerStandIn::Trouble;

// The trouble is bound to the name of one request, `GetDailyLeaderboard`, the same in all three
// helpers.
void ShowWeek(Trouble trouble = Trouble::None) {
  PlayThisWeek().SetTrouble(trouble, "GetDailyLeaderboard");
  Create<WeeklyMenuController>("WeeklyMenu")->Display();
}
const Sample week("WeeklyMenu", "MainScene", [] { ShowWeek(); });
const Sample weekEmpty("WeeklyMenu.empty", "MainScene", [] { ShowWeek(Trouble::Empty); });
const Sample weekWaiting("WeeklyMenu.loading", "MainScene", [] { ShowWeek(Trouble::Silent); });
const Sample weekFailed("WeeklyMenu.failed", "MainScene", [] { ShowWeek(Trouble::NoConnection); });

const Sample dayWaits("WeeklyMenu.waiting", "MainScene", [] {  // for the server, to start a day's game
  ShowWeek();
  // The condition is never true, so the wait can't end through it and the overlay stays to be
  // looked at.
  Start(MainController::Instance, WaitOverlay::CoWaitWithCross([] { return false; }));
});

void RankWeek(Trouble trouble = Trouble::None) {
  PlayThisWeek().SetTrouble(trouble, "GetDailyLeaderboard");
  Create<WeeklyLeaderboardMenuController>("WeeklyLeaderboardMenu")->Display();
}
const Sample ranking("WeeklyLeaderboardMenu", "MainScene", [] { RankWeek(); });
const Sample rankingEmpty("WeeklyLeaderboardMenu.empty", "MainScene", [] { RankWeek(Trouble::Empty); });
const Sample rankingWaiting("WeeklyLeaderboardMenu.loading", "MainScene", [] { RankWeek(Trouble::Silent); });
const Sample rankingFailed("WeeklyLeaderboardMenu.failed", "MainScene",
                           [] { RankWeek(Trouble::NoConnection); });

const Sample reward("WeeklyRewardMenu", "MainScene", [] {
  const auto reveal = Create<WeeklyRewardMenuController>("WeeklyRewardMenu");
  // Set before `Display`, so that the amount is there when the menu is shown.
  reveal->extraCurrency = WeeklyRewardData::GetCurrencyAmount(DateTime::Now());
  reveal->Display();
});

// `day` is an index into the week's days: 0 is the one the player has won.
void ShowDay(int day, Trouble trouble = Trouble::None) {
  PlayThisWeek().SetTrouble(trouble, "GetDailyLeaderboard");
  Create<DailyResultMenuController>("DailyResultMenu")
      ->Display(WeeklyRewardData::GetWeekDays(DateTime::Now())[day]);
}
const Sample dayRanking("DailyResultMenu", "MainScene", [] { ShowDay(0); });
const Sample dayNotWon("DailyResultMenu.lost", "MainScene", [] {  // he has asked for today's
  ShowDay(0);
  // Needs the menu that `ShowDay` has just displayed, and switches it to the other date.
  FindComponent<DailyResultMenuController>()->ToggleDate();
});
const Sample dayEmpty("DailyResultMenu.empty", "MainScene", [] { ShowDay(0, Trouble::Empty); });
const Sample dayWaiting("DailyResultMenu.loading", "MainScene", [] { ShowDay(0, Trouble::Silent); });
const Sample dayFailed("DailyResultMenu.failed", "MainScene", [] { ShowDay(0, Trouble::NoConnection); });

}  // namespace
