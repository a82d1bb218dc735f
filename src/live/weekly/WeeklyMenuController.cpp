#include "live/weekly/WeeklyMenuController.h"

#include <algorithm>

#include "gamedata/DailyDate.h"
#include "live/weekly/WeeklyItemController.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyRewardItemController.h"
#include "online/VersionChecker.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "playerdata/WeeklyTrialData.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/UsernameMenuController.h"
#include "table/screens/VersionMenuController.h"
#include "widgets/QuietTavern.h"
#include "widgets/ScrollRectVerticalCenterer.h"

DESCRIBE(WeeklyMenuController)

namespace {

DailyGameManager& Daily() { return *DailyGameManager::Instance; }

constexpr int games = 7;

void RemoveDailyRunsBefore(const DateTime& monday) {
  Records().activeSaveGames.RemoveAll([&monday](const Held<ActiveSaveGame>& run) {
    DateTime day;
    return run->activeSaveGameMode->variant == GameMode::ModeVariant::daily &&
           !(ReadDailyDate(run->gameState->dateTimeString, day) && day >= monday);
  });
}

}  // namespace

// ---------------------------------------------------------------- opening

void WeeklyMenuController::Display() {
  usernameButton->onClick.Join(this, [this] { UsernameMenu(); });
  leaderboardButton->onClick.Join(this, [this] { DisplayWeeklyLeaderboard(); });
  usernameButton->object->SetActive(!Records().userID.empty());
  headlineText->SetText(Localization::Get("Weekly.name"));
  Open("WeeklyMenu");
  CloseAtMidnight();
  quiet->Wait();
  Start(this, CoSetup());
  Start(this, CoCheckVersion());
}

// A saved game needs no server: without an answer the menu stays.
Co WeeklyMenuController::CoCheckVersion() {
  using Answer = VersionChecker::VersionResponseCallback;
  Answer answer = Answer::requestFailed;
  co_await Daily().Get<VersionChecker>()->CoCheckVersion([&answer](Answer given) { answer = given; });
  if (answer != Answer::needsUpdate) co_return;
  co_await CoWaitUntilLeftAlone();
  if (!BeginToClose()) co_return;
  Create<VersionMenuController>(VersionMenuPrefab)->Display();
  SlideOut();
}

Co WeeklyMenuController::CoSetup() {
  // The app may have been open over midnight.
  if (!IsToday(Daily().currentDate)) Daily().UpdateSchedule();
  co_await Until([] { return Daily().isInit; });
  BuildRows();
  quiet->Show(false);
  if (!Daily().isDateTrusted) co_await CoAskForDate();
  const DateTime today = Daily().currentDate;
  if (WeeklyRewardData::GetWeekNumber(today) != Records().currentWeekly ||
      WeeklyRewardData::StoredMonday(today) != WeeklyRewardData::MondayOf(today))  // it is another year's
    co_await CoEndOldWeeks();
}

// The app has begun without a network, and the phone's clock may be wrong. Nobody waits for the answer: a
// saved game needs none.
Co WeeklyMenuController::CoAskForDate() {
  const DateTime shown = Daily().currentDate.Date();
  Daily().UpdateSchedule();
  co_await Until([] { return Daily().isInit; });
  if (Daily().currentDate.Date() == shown) co_return;
  co_await CoWaitUntilLeftAlone();
  DestroyChildren(scrollUI->content);
  BuildRows();
}

// Each old week gives its chests as soon as its rankings say that it was won: one whose rankings can't be had
// holds up no other. The stored week is the first that may still turn out to be won.
Co WeeklyMenuController::CoEndOldWeeks() {
  const Held<GeneralSaveData> save = Player().generalSaveData;
  const DateTime today = Daily().currentDate, monday = WeeklyRewardData::MondayOf(today);
  const DateTime recent = monday.AddDays(-3 * 7);  // nobody is asked about a whole winter
  const DateTime longAgo = monday.AddDays(-13 * 7);
  save->weeklyTrialData->hasUsedWeeklyTrial = false;
  DateTime firstOpen = std::min(today, DateTime::Now());  // a server's clock can be wrong, too
  if (Daily().isDateTrusted) RemoveDailyRunsBefore(WeeklyRewardData::MondayOf(firstOpen));
  DateTime week = WeeklyRewardData::StoredMonday(today);
  // One that lies ahead was stored by a wrong clock; tomorrow's, before a flight west.
  if (week > WeeklyRewardData::MondayOf(today.AddDays(1))) week = recent;
  for (; week < monday; week = std::max(week.AddDays(7), recent)) {
    if (WeeklyRewardData::IsPaid(week) || save->userID.empty()) continue;
    const List<DateTime> days = WeeklyRewardData::GetWeekDays(week);
    // Counted first: one that is told meanwhile is missing from the rankings that are under way.
    int wins = 0, unknown = days.CountOf([](const DateTime& day) { return Daily().HasUntoldResult(day); });
    co_await Daily().CoGetScoresForWeek(days, [&](const List<Held<DailyHighscoreData>>& ranked) {
      wins = DailyGameManager::CountWins(ranked);
      // A server that knows nobody on a day isn't well, or has cleared away an old week; or nobody has played
      // that day, and it isn't asked for ever.
      const int known = ranked.CountOf([](const auto& day) { return !day->dailyHighscoreData.IsEmpty(); });
      const bool isBelieved = week < longAgo || (week < recent && known == 0);
      unknown += games - (isBelieved ? ranked.Count() : known);
    });
    if (save != Player().generalSaveData) co_return;  // one from elsewhere has come
    if (wins >= games && WeeklyRewardData::Pay(week))
      Start(&Daily(), Daily().CoWeeklyRewardAnimation(WeeklyRewardData::GetWeekNumber(days.Last())));
    else if (wins < games && wins + unknown >= games)
      firstOpen = std::min(firstOpen, week);
  }
  save->hasClaimedWeeklyReward = WeeklyRewardData::IsPaid(monday);
  WeeklyRewardData::StoreWeekOf(firstOpen);
  Player().Save();
}

void WeeklyMenuController::BuildRows() {
  const List<DateTime> days = WeeklyRewardData::GetWeekDays(Daily().currentDate);
  headlineText->SetText(Localization::Get("Weekly.name") + "<br>" + TextUtility::GetShortDate(days.First()) +
                        " - " + TextUtility::GetShortDate(days.Last()));
  const Ref<WeeklyRewardItemController> reward =
      Create<WeeklyRewardItemController>(WeeklyRewardItemPrefab, scrollUI->content);
  reward->weeklyMenuController = this;
  Start(reward, reward->CoSetup(WeeklyRewardData::GetWeekNumber(Daily().currentDate)));
  Ref<SceneObject> today;
  for (const DateTime& day : days) {
    const Ref<WeeklyItemController> row = Create<WeeklyItemController>(WeeklyItemPrefab, scrollUI->content);
    row->Setup(day);
    if (day.Date() == Daily().currentDate.Date()) today = row->object;
  }
  scrollUI->object->Get<ScrollRectVerticalCenterer>()->CenterOnItemInstant(today);
}

// ---------------------------------------------------------------- what its buttons do

void WeeklyMenuController::ClaimReward(int seed) {
  if (!WeeklyRewardData::Pay(Daily().currentDate)) return;
  Start(DailyGameManager::Instance,
        Daily().CoWeeklyRewardAnimation(seed));  // also when this menu is closed meanwhile
}

void WeeklyMenuController::UsernameMenu() {
  Create<UsernameMenuController>(UsernameMenuPrefab)
      ->Display(UsernameMenuController::UserNameMenuType::change);
}

void WeeklyMenuController::DisplayWeeklyLeaderboard() {
  Create<WeeklyLeaderboardMenuController>(WeeklyLeaderboardPrefab)->Display();
}

void WeeklyMenuController::Close() {
  if (!BeginToClose()) return;
  OpenMenu(ChallengesMenuPrefab);
  SlideOut();
}

void WeeklyMenuController::OnDayEnded() {
  Daily().UpdateSchedule();
  Menu::OnDayEnded();
}
