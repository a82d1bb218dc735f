/*
 * Runs the week's reward row: shows the chests, counts the days won and opens the claim button at
 * seven wins. CoSetup fills the row, then calls CoCountWins again whenever the number of untold
 * results changes. ClaimReward hands the stored week number to the menu, which pays.
 */
#include "live/weekly/WeeklyRewardItemController.h"

#include "live/weekly/WeeklyMenuController.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/WeeklyRewardData.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/daily/DailyGameManager.h"
#include "widgets/Completion.h"
#include "widgets/ScrollRectVerticalCenterer.h"

DESCRIBE(WeeklyRewardItemController)

namespace {

constexpr int games = 7;

}  // namespace

Co WeeklyRewardItemController::CoSetup(int week) {
  seed = week;
  const List<Held<CardData>> chests = DailyGameManager::ChestsOfWeek(seed);
  // The shorter list sets the limit, so neither a card without a chest nor a chest without a card
  // is touched.
  for (int i = 0; i < chestCards.Count() && i < chests.Count(); ++i) chestCards[i]->Setup(chests[i], false);
  claimButton->onClick.Join(this, [this] { ClaimReward(); });
  claimButton->SetInteractable(false);
  claimButtonText->SetAlpha(0.2f);
  UpdateProgressBar(0, games);

  const List<DateTime> days = WeeklyRewardData::GetWeekDays(DailyGameManager::Instance->currentDate);
  const auto untold = [days] {
    return days.CountOf([](const DateTime& day) { return DailyGameManager::Instance->HasUntoldResult(day); });
  };
  for (;;) {  // again when the server has heard of another game meanwhile
    // Taken before the request: if a result is told while the rankings load, say 2 untold become
    // 1, Until ends at once and the wins are counted again. With 0 untold beforehand, that count
    // is the last.
    const int before = untold();
    co_await CoCountWins(days);
    if (before == 0) co_return;
    co_await Until([=] { return untold() != before; });
  }
}

// The days come by value, so the coroutine keeps its own copy while it waits.
Co WeeklyRewardItemController::CoCountWins(List<DateTime> days) {
  int wins = 0;
  co_await DailyGameManager::Instance->CoGetScoresForWeek(
      days,
      [&wins](const List<Held<DailyHighscoreData>>& ranked) { wins = DailyGameManager::CountWins(ranked); });
  // Payment is checked before the wins, so a paid week doesn't get its button back on a recount.
  if (WeeklyRewardData::IsPaid(DailyGameManager::Instance->currentDate)) {
    ToggleRewardClaimed();
  } else if (wins == games) {
    claimButton->SetInteractable(true);
    claimButtonText->SetAlpha(1);
    weeklyMenuController->scrollUI->object->Get<ScrollRectVerticalCenterer>()->CenterOnItemAnimated(object);
  }
  UpdateProgressBar(wins, games);
}

void WeeklyRewardItemController::UpdateProgressBar(int progress, int total) {
  // Without the casts, 3 of 7 would be divided as integers and give 0 instead of about 0.43.
  ShowPercent(progressText, progressBar->object, float(progress) / float(total));
}

void WeeklyRewardItemController::ClaimReward() {
  claimButton->SetInteractable(false);
  weeklyMenuController->ClaimReward(seed);
  ToggleRewardClaimed();
}

void WeeklyRewardItemController::ToggleRewardClaimed() {
  claimButton->object->SetActive(false);
  for (const Ref<Card>& chest : chestCards) chest->cardUI->ToggleCardOverlay(true, 0.5f);
  rewardText->SetText(Localization::Get("challenge.rewardclaimed"));
}
