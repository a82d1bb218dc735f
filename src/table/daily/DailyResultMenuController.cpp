/*
 * Shows the winners of one day and switches between today and yesterday. Display wires the buttons
 * and passes the day to Show, which sets what is known at once and starts the loading. The
 * coroutine empties the list, waits for the ranking and fills the rows, so a change of day always
 * begins with Show.
 */
#include "table/daily/DailyResultMenuController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyGameManager.h"
#include "table/screens/ResultMenuItemController.h"
#include "widgets/QuietTavern.h"

DESCRIBE(DailyResultMenuController)

void DailyResultMenuController::Display(DateTime day) {
  wonDay = day;
  dateButton->onClick.Join(this, [this] { ToggleDate(); });
  replayButton->onClick.Join(this, [this] { ReplayDaily(); });
  Show(day);
  Open("DailyResultMenu");
}

void DailyResultMenuController::Show(DateTime date) {
  dayToDisplay = date;
  isToday = date.Date() == DailyGameManager::Instance->currentDate.Date();
  // The button names the day it leads to, not the one on the screen.
  dateButtonText->SetText(Localization::Get(isToday ? "button.yesterday" : "button.today"));
  OfferToReplay(date.Date() == wonDay.Date());
  // An older request still under way would otherwise put its rows into the new day's list.
  Stop(loading);
  loading = Start(this, CoDisplayDailyLeaderboard(date));
}

// What he hasn't won yet has its price, and its button in the week. The date's button stands beside this one.
void DailyResultMenuController::OfferToReplay(bool isWon) {
  replayButton->object->SetActive(isWon);
  // With both buttons the date's one mirrors the other, at -180 when that is at 180; alone it
  // stands in the middle.
  dateButton->object->SetLocalX(isWon ? -replayButton->object->LocalPosition().x : 0);
}

Co DailyResultMenuController::CoDisplayDailyLeaderboard(DateTime date) {
  for (const Ref<ResultMenuItemController>& row : resultItems) Destroy(row->object);
  resultItems.Clear();
  DisplayHeadlineTextWithDate(date);
  PlayerResultItemPrefab->object->SetActive(false);
  playerResultText->SetText(Localization::Get("error.loading"));
  scrollUI->SetEnabled(false);
  quiet->Wait();
  Held<DailyHighscoreData> ranking;
  co_await DailyGameManager::Instance->CoGetDailyHighscoreDataWithDate(
      date, [&ranking](Held<DailyHighscoreData> answer) { ranking = std::move(answer); });
  // Comes before the check for null, so the list can be used again after a failure too.
  scrollUI->SetEnabled(true);
  if (!ranking) {
    quiet->Show(true);
    playerResultText->SetText(Localization::Get("daily.unknown"));
    co_return;
  }

  const auto winners = ranking->dailyHighscoreData.Where(
      [](const Held<DailyHighscore>& row) { return row->hasCompletedGame && row->isWin; });
  // An empty id must match nobody, or a row without an id would pass for the player's.
  const std::string own = Records().userID;
  const int place =
      winners.FindIndex([&](const Held<DailyHighscore>& row) { return !own.empty() && row->userid == own; });
  PlayerResultItemPrefab->object->SetActive(place >= 0);
  playerResultText->SetText(place >= 0 ? "" : Localization::Get("error.noscore"));
  if (place >= 0) {
    PlayerResultItemPrefab->Setup(place + 1, winners[place]);
    // For days other than wonDay, only the ranking shows that the player has won.
    OfferToReplay(true);
  }
  // Limits the rows, not the search above: a player at index 139 has no row in the list but still
  // sees place 140 in his own.
  constexpr int mostRows = 100;
  for (int i = 0; i < winners.Count() && i < mostRows; ++i) {
    const Ref<ResultMenuItemController> row =
        Create<ResultMenuItemController>(DailyResultItemPrefab, scrollUI->content);
    row->Setup(i + 1, winners[i]);
    resultItems.Add(row);
  }
  quiet->Show(resultItems.IsEmpty());
}

void DailyResultMenuController::DisplayHeadlineTextWithDate(const DateTime& date) {
  headlineText->SetText("Brindlemoor " + Localization::Get("button.daily") + "<br>" +
                        TextUtility::GetShortDate(date));
}

void DailyResultMenuController::ToggleDate() {
  const DateTime today = DailyGameManager::Instance->currentDate;
  // From a day that is neither today nor yesterday this leads to today, and from then on between
  // the two.
  Show(isToday ? today.AddDays(-1) : today);
}

void DailyResultMenuController::ReplayDaily() {
  // Replays the day on the screen, which need not be wonDay.
  if (BeginToClose()) DailyGameManager::Instance->Replay(dayToDisplay);
}
