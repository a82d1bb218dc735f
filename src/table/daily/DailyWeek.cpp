/*
 * Pays out a won week. CoCheckForWeeklyCompleted fetches the week's scores, counts the days won
 * and, when Pay agrees, hands the week number as a seed to CoWeeklyRewardAnimation. That one
 * queues the chests drawn by ChestsOfWeek, saves, and waits until the chests are no longer
 * showing.
 */
#include "gamedata/CardData.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/SeededRandom.h"
#include "platform/base/Log.h"
#include "playerdata/ChestManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "table/daily/DailyGameManager.h"

// What a week of daily games brings: chests for whoever has won all seven.

int DailyGameManager::CountWins(const List<Held<DailyHighscoreData>>& week) {
  // Counts days, not rows: two won rows of the player on one day still make one win.
  return week.CountOf([](const Held<DailyHighscoreData>& day) {
    return day->dailyHighscoreData.Any(
        [](const Held<DailyHighscore>& row) { return row->hasCompletedGame && row->isWin && IsPlayer(row); });
  });
}

List<Held<CardData>> DailyGameManager::ChestsOfWeek(int seed) {
  SeededRandom random(seed);
  List<CardData::CardType> types = ChestManager::ChestTypes();
  List<Held<CardData>> chests;
  for (int i = 0; i < 3; ++i) {
    const CardData::CardType type = ListExtensions::GetRandomWithSeed(types, random);
    // A drawn type leaves the list, so the next draw can't pick it again. The same seed gives the
    // same chests only while the order of ChestTypes stays as it is.
    types.Remove(type);
    chests.Add(New<CardData>(CardData::CardClass::chest, 0, type));
  }
  return chests;
}

Co DailyGameManager::CoWeeklyRewardAnimation(int seed) {
  for (const Held<CardData>& chest : ChestsOfWeek(seed))
    Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(chest, ChestManager::ChestSource::Weekly,
                                                                     true, false, false, false, false));
  Player().unlocks->CompleteAchievement(AchievementData::AchievementName::achievement21, true);
  // Saved before the wait, so that the queued chests and the achievement are kept if the game ends
  // while they show.
  Player().Save();
  co_await Until([] { return !ChestManager::IsShowingChests(); });
}

Co DailyGameManager::CoCheckForWeeklyCompleted(DateTime day) {
  int wins = 0;
  co_await CoGetScoresForWeek(
      WeeklyRewardData::GetWeekDays(day),
      [&wins](const List<Held<DailyHighscoreData>>& week) { wins = CountWins(week); });
  Log("Won games: " + std::to_string(wins));
  // Pay stands behind the count, so it is only called with seven wins, and its refusal skips the
  // chests.
  if (wins >= 7 && WeeklyRewardData::Pay(day))
    co_await CoWeeklyRewardAnimation(WeeklyRewardData::GetWeekNumber(day));
  co_await Seconds(1);
}
