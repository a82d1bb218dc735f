/*
 * Fills one row of the list of today's challenges and keeps its time text up to date. Setup writes
 * the texts, joins the play button and, except for the weekly entry, checks whether the player has
 * unlocked enough. Unless the challenge is lost, a routine then rewrites the time every second, by
 * one rule for the week and another for a day. A tap on the button goes back to the menu that made
 * the row.
 */
#include "live/challenges/ChallengesMenuItemController.h"

#include <algorithm>

#include "gamedata/DailyDate.h"
#include "live/challenges/ChallengesMenuController.h"
#include "platform/base/DateTime.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/WeeklyRewardData.h"
#include "runsetup/ModeMenuLockedItemController.h"

DESCRIBE(ChallengesMenuItemController)

namespace {

constexpr int64_t secondsOfDay = 86400;

std::string NextInText() {
  return Localization::Get("challenges.completed") + "<br>" + Localization::Get("challenges.nextin") + ": " +
         TimeLeftToday();
}

}  // namespace

void ChallengesMenuItemController::Setup(ChallengeType type, Ref<ChallengesMenuController> menu) {
  challengeType = type;
  challengesMenuController = std::move(menu);
  const std::string name = NameOf(type);
  Log("add menu item for type: " + name);
  challengeNameText->SetText(Localization::Get(name + ".name"));
  challengeDescText->SetText(Localization::Get(name + ".desc"));
  // The click is joined without leaving an earlier one, so Setup is meant to run once for each
  // row.
  playButton->onClick.Join(this, [this] { Select(); });
  ShowBoard(type == ChallengeType::Weekly ? "weekly" : name);
  LockedUI->SetActive(false);
  if (type != ChallengeType::Weekly) CheckLock();

  const Held<ChallengeData> own = ChallengesManager::Instance->TodaysChallenge(type);
  // A lost challenge gets a fixed text and no routine, which would write over it within a second.
  if (own && own->IsLost())
    timeleftText->SetText(Localization::Get("challenges.failed"));
  else
    Start(this, CoUpdateTimeLeft(type));
}

void ChallengesMenuItemController::CheckLock() {
  constexpr int needed = 10;
  const GameDataManager& data = *GameDataManager::Instance;
  // Both counts are capped at what is needed, so equality below means enough and the progress
  // never exceeds its goal. With 14 spells and 6 items the row stays locked and shows 10 of 10 and
  // 6 of 10.
  const int spells = std::min(data.GetAllUnlockedNonClassCardAbilities(true).Count(), needed),
            items = std::min(data.GetAllUnlockedNonClassItems().Count(), needed);
  if (spells == needed && items == needed) return;
  PlayUI->SetActive(false);
  LockedUI->SetActive(true);
  const std::string count = std::to_string(needed);
  unlockText->SetText(
      Replace(Replace(Localization::Get("modemenu.lockboth"), "#cards", count), "#items", count));
  UpdateProgressBar(spells, needed, items, needed);
}

void ChallengesMenuItemController::UpdateProgressBar(int currentA, int requiredA, int currentB,
                                                     int requiredB) {
  ModeMenuLockedItemController::ShowProgress(progressText, progressBar, currentA, requiredA, currentB,
                                             requiredB);
}

void ChallengesMenuItemController::Select() { challengesMenuController->Play(challengeType); }

// ---------------------------------------------------------------- how long it still runs

int64_t ChallengesMenuItemController::TimeUntilWeekReset(const DateTime& now) {
  const bool isMidnight = now == now.Date();
  // The week turns at the start of day 1. On day 3 at 18:00 this gives 5 days ahead, less the 18
  // hours gone: 367200 seconds, which WeekText cuts down to 4 whole days.
  int daysAhead = (8 - now.DayOfWeek()) % 7;
  // Later on day 1 the remainder is 0, which would point back to this morning and give a negative
  // time; the next turn is a week away.
  if (daysAhead == 0 && !isMidnight) daysAhead = 7;
  return now.Date().AddDays(daysAhead).seconds - now.seconds;
}

std::string ChallengesMenuItemController::EndOfDayText() {
  return Localization::Get("daily.endsin") + " " + TimeLeftToday();
}

std::string ChallengesMenuItemController::WeekText() {
  const DateTime now = DateTime::Now();
  // Day 0 is the last of the week, so it counts down in hours, or to the next week once the reward
  // is paid. It also keeps the division below from yielding 0 on that day.
  if (now.DayOfWeek() == 0) return WeeklyRewardData::IsPaid(now) ? NextInText() : EndOfDayText();
  const int64_t days = TimeUntilWeekReset(now) / secondsOfDay;
  // Whole days are rounded down: at noon on day 6 a day and a half is left, shown as 1 with the
  // singular word.
  return Localization::Get("daily.endsin") + " " + std::to_string(days) + " " +
         Localization::Get(days > 1 ? "daily.days" : "daily.day");
}

std::string ChallengesMenuItemController::DayText() const {
  const Held<ChallengeData> own = ChallengesManager::Instance->TodaysChallenge(challengeType);
  // Winning is not enough: until the reward is claimed the row still says when the day ends. The
  // challenge is looked up anew each time, so a claim shows at the next tick.
  return own && own->IsWon() && own->challengeRewardClaimed ? NextInText() : EndOfDayText();
}

Co ChallengesMenuItemController::CoUpdateTimeLeft(ChallengeType type) {
  for (;;) {
    // The time is worked out from the clock on each pass instead of being counted down, so late
    // wake-ups do not add up.
    timeleftText->SetText(type == ChallengeType::Weekly ? WeekText() : DayText());
    co_await Seconds(1);
  }
}
