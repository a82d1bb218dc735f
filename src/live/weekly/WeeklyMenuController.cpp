#include "live/weekly/WeeklyMenuController.h"

#include "app/AndroidBackButtonController.h"
#include "app/MainController.h"
#include "app/TextUtility.h"
#include "app/WaitOverlay.h"
#include "app/settings/UsernameMenuController.h"
#include "app/settings/VersionMenuController.h"
#include "board/CardData.h"
#include "board/ListExtensions.h"
#include "live/DailyGameManager.h"
#include "live/VersionChecker.h"
#include "live/WeeklyRewardData.h"
#include "live/weekly/WeeklyItemController.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyRewardItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/ChestManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/WeeklyTrialData.h"
#include "widgets/ScrollRectVerticalCenterer.h"

DESCRIBE(WeeklyMenuController, scrollUI, headlineText, usernameButton, leaderboardButton, closeButton)

namespace {

GeneralSaveData& Records() { return *PersistentDataManager::Instance->generalSaveData; }
DailyGameManager& Daily() { return *DailyGameManager::Instance; }

constexpr int games = 7;

}  // namespace

// ---------------------------------------------------------------- opening

void WeeklyMenuController::Display() {
  closeButton->onClick.Join(this, [this] { Close(); });
  usernameButton->onClick.Join(this, [this] { UsernameMenu(); });
  leaderboardButton->onClick.Join(this, [this] { DisplayWeeklyLeaderboard(); });
  usernameButton->object->SetActive(!Records().userID.empty());
  Start(this, CoCheckVersion());
}

Co WeeklyMenuController::CoCheckVersion() {
  using Answer = VersionChecker::VersionResponseCallback;
  Answer answer = Answer::requestFailed;
  {
    const WaitOverlay overlay;
    co_await Daily().Get<VersionChecker>()->CoCheckVersion([&answer](Answer given) { answer = given; });
  }
  if (answer == Answer::isUptoDate) {
    co_await CoSetup();
    co_return;
  }
  if (answer == Answer::needsUpdate) Create<VersionMenuController>(VersionMenuPrefab)->Display();
  Destroy(object);
}

Co WeeklyMenuController::CoSetup() {
  {
    const WaitOverlay overlay;
    // The app may have been open over midnight.
    if (Daily().currentDate.Date() != DateTime::Now().Date()) Daily().UpdateSchedule();
    co_await Until([] { return Daily().isInit; });
  }
  const int week = WeeklyRewardData::GetWeekNumber(Daily().currentDate);
  if (week != Records().currentWeekly) co_await CoBeginNewWeek(week);
  BuildRows(week);
  Open("WeeklyMenu", BackKey::Closes);
  Start(this, CoLeaveAtMidnight());
}

Co WeeklyMenuController::CoBeginNewWeek(int week) {
  GeneralSaveData& save = Records();
  const int old = save.currentWeekly;
  int wins = 0;
  {
    const WaitOverlay overlay;
    co_await Daily().CoGetScoresForWeek(
        GetWeekDays(GetMondayOfWeek(old, YearOfWeek(old, Daily().currentDate))),
        [&wins](const List<Held<DailyHighscoreData>>& ranked) { wins = CountWins(ranked); });
  }
  const bool hasWonAll = wins == games && !save.hasClaimedWeeklyReward;
  save.weeklyTrialData->hasUsedWeeklyTrial = false;
  save.hasClaimedWeeklyReward = false;
  save.currentWeekly = week;
  save.activeSaveGames.RemoveAll([](const Held<ActiveSaveGame>& run) {
    return run->activeSaveGameMode->variant == GameMode::ModeVariant::daily;
  });
  if (hasWonAll) {
    co_await CoWeeklyRewardAnimation(old);  // its save holds the new week, too
    const WaitOverlay overlay;
    co_await Seconds(1);
  } else {
    PersistentDataManager::Instance->Save();
  }
}

void WeeklyMenuController::BuildRows(int week) {
  const List<DateTime> days = GetWeekDays(Daily().currentDate);
  headlineText->SetText(Localization::Get("Weekly.name") + "<br>" + TextUtility::GetShortDate(days.First()) +
                        " - " + TextUtility::GetShortDate(days.Last()));
  const Ref<WeeklyRewardItemController> reward =
      Create<WeeklyRewardItemController>(WeeklyRewardItemPrefab, scrollUI->content);
  reward->weeklyMenuController = this;
  Start(reward, reward->CoSetup(week));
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
  Records().hasClaimedWeeklyReward = true;
  Start(DailyGameManager::Instance,
        CoWeeklyRewardAnimation(seed));  // also when this menu is closed meanwhile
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
  MainController::OpenMenu(ChallengesMenuPrefab);
  SlideOut();
}

void WeeklyMenuController::OnResumed() {
  if (Answers() && Daily().currentDate.Date() != DateTime::Now().Date()) Start(this, CoLeave());
}

Co WeeklyMenuController::CoLeave() {
  // The player may come back from an advertisement, and gets the game that he has watched it for.
  co_await Until([this] { return AndroidBackButtonController::IsLeftAlone(object); });
  if (!BeginToClose()) co_return;
  Daily().UpdateSchedule();
  SlideOut();
}

// ---------------------------------------------------------------- weeks

List<DateTime> WeeklyMenuController::GetWeekDays(const DateTime& today) {
  const DateTime monday = today.AddDays(-((today.DayOfWeek() + 6) % 7));
  List<DateTime> days;
  for (int i = 0; i < 7; ++i) days.Add(monday.AddDays(i));
  return days;
}

DateTime WeeklyMenuController::GetMondayOfWeek(int weekNumber, int year) {
  constexpr int thursday = 4;
  const DateTime newYear = DateTime::Of(year == -1 ? DateTime::Now().Year() : year, 1, 1);
  const DateTime first = newYear.AddDays(thursday - newYear.DayOfWeek());
  const int weeks = WeeklyRewardData::GetWeekNumber(first) == 1 ? weekNumber - 1 : weekNumber;
  return GetWeekDays(first.AddDays(7 * weeks)).First();
}

// The save has only the number. In early January today's number may belong to the old year.
int WeeklyMenuController::YearOfWeek(int weekNumber, const DateTime& today) {
  const int now = WeeklyRewardData::GetWeekNumber(today);
  const int yearOfNow = today.Month() == 1 && now >= 52 ? today.Year() - 1 : today.Year();
  return weekNumber > now ? yearOfNow - 1 : yearOfNow;
}

int WeeklyMenuController::CountWins(const List<Held<DailyHighscoreData>>& week) {
  const std::string& own = Records().userID;
  if (own.empty()) return 0;
  return week.Sum([&](const Held<DailyHighscoreData>& day) {
    return day->dailyHighscoreData.CountOf([&](const Held<DailyHighscore>& row) {
      return row->hasCompletedGame && row->isWin && row->userid == own;
    });
  });
}

List<Held<CardData>> WeeklyMenuController::ChestsOfWeek(int seed) {
  SeededRandom random(seed);
  List<CardData::CardType> types = ChestManager::ChestTypes();
  List<Held<CardData>> chests;
  for (int i = 0; i < 3; ++i) {
    const CardData::CardType type = ListExtensions::GetRandomWithSeed(types, random);
    types.Remove(type);
    chests.Add(New<CardData>(CardData::CardClass::chest, 0, type));
  }
  return chests;
}

Co WeeklyMenuController::CoWeeklyRewardAnimation(int seed) {
  for (const Held<CardData>& chest : ChestsOfWeek(seed))
    Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(chest, ChestManager::ChestSource::Weekly,
                                                                     true, false, false, false, false));
  PersistentDataManager::Instance->Save();
  co_await Until([] { return !ChestManager::IsShowingChests(); });
}
