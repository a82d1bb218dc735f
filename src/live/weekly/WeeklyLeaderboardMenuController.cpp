/*
 * Shows the leaderboard of a week, this one or the last, summed up from the rankings of its days.
 * CoSetup clears the old rows, asks for all days together and waits; Count then gathers each
 * player's days and wins, SumUp makes one sorted total per player, and Show builds the rows. The
 * button for the other week is closed during a load, because rows and texts are shared by both
 * weeks.
 */
#include "live/weekly/WeeklyLeaderboardMenuController.h"

#include <algorithm>
#include <limits>

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyGameManager.h"
#include "table/screens/ResultMenuItemController.h"
#include "widgets/QuietTavern.h"

DESCRIBE(WeeklyLeaderboardMenuController)

void WeeklyLeaderboardMenuController::Display() {
  weeklyButton->onClick.Join(this, [this] { ToggleWeek(); });
  Open("WeeklyleaderboardMenu");
  Start(this, CoSetup());
}

List<DateTime> WeeklyLeaderboardMenuController::GetWeekDays() const {
  return WeeklyRewardData::GetWeekDays(DailyGameManager::Instance->currentDate.AddDays(isLastWeek ? -7 : 0));
}

void WeeklyLeaderboardMenuController::ToggleWeek() {
  // A press during a load is dropped. CoSetup opens the button again at its very end, so two loads
  // started here can't mix their rows.
  if (!canToggleWeek) return;
  canToggleWeek = false;
  isLastWeek = !isLastWeek;
  // The label names the week that the next press leads to, not the one on show.
  weeklyButtonText->SetText(
      Localization::Get(isLastWeek ? "challenge.leaderboardthis" : "challenge.leaderboardlast"));
  Start(this, CoSetup());
}

Co WeeklyLeaderboardMenuController::CoSetup() {
  const List<DateTime> days = GetWeekDays();
  headlineText->SetText(Localization::Get("challenge.leaderboard") + "<br>" +
                        TextUtility::GetShortDate(days.First()) + " - " +
                        TextUtility::GetShortDate(days.Last()));
  for (const Ref<ResultMenuItemController>& row : leaderboardItems) Destroy(row->object);
  leaderboardItems.Clear();
  PlayerLeaderboardItem->object->SetActive(false);
  playerText->SetText(Localization::Get("error.loading"));
  quiet->Wait();

  // Asked for together, and counted from Monday on: of equal players the one who won first is the better.
  auto rankings = List<Held<DailyHighscoreData>>::Repeated(days.Count(), nullptr);
  // Each answer goes into the slot of its own day, so the order of arrival doesn't matter, and a
  // day without an answer stays null. The slots are held by reference, so this routine has to
  // outlast the requests, which it does by awaiting them.
  List<Co> requests;
  for (int i = 0; i < days.Count(); ++i)
    requests.Add(DailyGameManager::Instance->CoGetDailyHighscoreDataWithDate(
        days[i], [&rankings, i](Held<DailyHighscoreData> answer) { rankings[i] = std::move(answer); }));
  co_await CoTogether(this, std::move(requests));

  Totals wins;
  Days players;
  bool isComplete = true;
  for (int i = 0; i < days.Count(); ++i) {
    if (rankings[i]) Count(*rankings[i], days[i], wins, players);
    // One missing day is enough: a player without a place is then told that the result is unknown,
    // not that he has no score.
    isComplete &= rankings[i] != nullptr;
  }
  // He may have won on a day that didn't come.
  Show(SumUp(wins), players, isComplete ? "error.noscore" : "daily.unknown");
  canToggleWeek = true;
}

void WeeklyLeaderboardMenuController::Count(const DailyHighscoreData& ranking, const DateTime& day,
                                            Totals& wins, Days& players) {
  using State = GameStateIconsController::WeeklyGameState;
  using Limits = std::numeric_limits<int>;
  for (const Held<DailyHighscore>& row : ranking.dailyHighscoreData) {
    const State state = !row->hasCompletedGame ? State::notPlayed : row->isWin ? State::win : State::lose;
    auto& week = players[row->userid];
    // Days are counted one after the other, so an entry for this day can only be the last one.
    const bool isListed = !week.IsEmpty() && week.Last()->weekDayTime == day;
    // Smaller states are the better ones here, so a row replaces the entry only when its state is
    // smaller. A second win on the same day is equal and skipped, so a day adds at most one win
    // per player.
    if (isListed && week.Last()->WeeklyGameState <= state) continue;  // one row a day counts: the best
    if (!isListed) {
      week.Add(New<WeeklyLeaderboardPlayerData>());
      week.Last()->userId = row->userid;
      week.Last()->weekDayTime = day;
    }
    week.Last()->WeeklyGameState = state;
    if (state != State::win) continue;
    const Held<WeeklyLeaderboardData> win = New<WeeklyLeaderboardData>();
    win->userId = row->userid;
    win->playerName = row->username;
    win->score = int(std::clamp<int64_t>(row->score, Limits::min(), Limits::max()));
    wins.Add(win);
  }
}

// Keeps the first win of each player as his total, so totals start in the order of first wins, and
// the stable sort leaves equal sums that way. If A wins 30, then B 50, then A 20, both have 50 and
// A stays ahead.
WeeklyLeaderboardMenuController::Totals WeeklyLeaderboardMenuController::SumUp(const Totals& wins) {
  Totals totals;
  std::map<std::string, int64_t> sums;  // anybody can send a score that a smaller number couldn't hold
  for (const Held<WeeklyLeaderboardData>& win : wins) {
    if (!sums.contains(win->userId)) totals.Add(win);
    sums[win->userId] += win->score;
  }
  std::stable_sort(totals.begin(), totals.end(),
                   [&](const auto& a, const auto& b) { return sums[a->userId] > sums[b->userId]; });
  // The sums are cut to the range of an int only after sorting, so larger ones are still ranked by
  // their true size.
  for (const Held<WeeklyLeaderboardData>& total : totals)
    total->score = int(std::clamp<int64_t>(sums[total->userId], std::numeric_limits<int>::min(),
                                           std::numeric_limits<int>::max()));
  return totals;
}

void WeeklyLeaderboardMenuController::Show(const Totals& totals, Days& players,
                                           const char* termWithoutPlace) {
  const std::string own = Records().userID;
  // Without a user id nobody matches, so a row with an empty id isn't taken for the player's own.
  const int place = totals.FindIndex(
      [&](const Held<WeeklyLeaderboardData>& total) { return !own.empty() && total->userId == own; });
  PlayerLeaderboardItem->object->SetActive(place >= 0);
  playerText->SetText(place >= 0 ? "" : Localization::Get(termWithoutPlace));
  if (place >= 0)
    PlayerLeaderboardItem->Setup(place + 1, totals[place], players[own]);
  else
    PlayerUI->SetActive(true);
  // The list stops at 100 rows, but the player's own item above is filled from his true place,
  // even if that is 250.
  constexpr int mostRows = 100;
  for (int i = 0; i < totals.Count() && i < mostRows; ++i) {
    const Ref<ResultMenuItemController> row =
        Create<ResultMenuItemController>(LeaderboardItem, scrollUI->content);
    row->Setup(i + 1, totals[i], players[totals[i]->userId]);
    leaderboardItems.Add(row);
  }
  // Decided by the rows that were built, so a week without wins counts as empty.
  quiet->Show(leaderboardItems.IsEmpty());
}
