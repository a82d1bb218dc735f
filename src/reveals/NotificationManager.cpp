/*
 * Gathers news from the game's events in one queue and shows it as banners. The routine started in
 * `OnStarted` takes entries from the front and waits for each ordinary banner to go before the
 * next. Quest progress runs in routines of its own, which `isDisplayingQuestNotification` keeps to
 * one at a time, so such a banner can stand beside an ordinary one. A finished quest puts a
 * further notice into the same queue and releases its chest.
 */
#include "reveals/NotificationManager.h"

#include <utility>

#include "platform/base/Files.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "reveals/DailyQuestProgressItemController.h"
#include "reveals/NotificationMenuController.h"
#include "table/run/GameController.h"

DESCRIBE(NotificationManager)

namespace {

using enum NotificationManager::NotificationType;

constexpr float betweenBanners = 0.1f;

// What a run has won is told when its result stands there, and not while its last coins fly.
bool IsResultOnItsWay() { return GameController::Instance && GameController::Instance->showResult; }

// Asked again for each banner, since the scene may have changed while the notice stood in the
// queue.
Until PlayerIsInTheGame() {
  return Until(
      [] { return Scenes::Current() != "SplashScene" && FindByTag("UICanvas") && !IsResultOnItsWay(); });
}

// The hero may have changed, or gone, when the banner is shown.
int AscensionLevelJustBeaten() {
  PersistentDataManager& player = Player();
  // With `current` at 5 the banner tells of level 4.
  return player.highscores->GetAscensionHighscoreForHero(player.gameState->heroData->heroName)->current - 1;
}

}  // namespace

// ---------------------------------------------------------------- what there is to tell

void NotificationManager::OnInstanceCreated() {
  // The handlers just add to the queue, so several events at once lose nothing and are told in the
  // order they came.
  RecordEvents::OnGained.Join(this, [this](NotificationType gain) { DisplayNotification(gain); });
  RecordEvents::OnAchievementCompleted.Join(this, [this](AchievementData::AchievementName name) {
    DisplayAchievementNotification(name, achievementCompleted);
  });
  RecordEvents::OnAchievementSetUnlocked.Join(this, [this](AchievementSetData::AchievementSetName name) {
    DisplayAchievementSetNotification(name, achievementSetCompleted);
  });
  RecordEvents::OnQuestCounted.Join(
      this, [this](const Held<DailyQuestData>& old, const Held<DailyQuestData>& quest) {
        DisplayDailyQuestNotification(old, quest, dailyQuestProgress);
      });
}

void NotificationManager::DisplayNotification(NotificationType type) {
  // The hero is looked up for these two types alone; the other notices don't touch the run's state
  // and carry 0.
  const bool hasLevel = type == ascensionLevelCompleted || type == ascensionCompleted;
  notificationQueue.Add({.type = type, .ascensionLevel = hasLevel ? AscensionLevelJustBeaten() : 0});
}

void NotificationManager::DisplayAchievementNotification(AchievementData::AchievementName achievementName,
                                                         NotificationType type) {
  notificationQueue.Add({.type = type, .achievementName = achievementName});
}

void NotificationManager::DisplayAchievementSetNotification(
    AchievementSetData::AchievementSetName achievementSetName, NotificationType type) {
  notificationQueue.Add({.type = type, .achievementSetName = achievementSetName});
}

void NotificationManager::DisplayDailyQuestNotification(Held<DailyQuestData> oldDailyQuestData,
                                                        Held<DailyQuestData> newDailyQuestData,
                                                        NotificationType type) {
  notificationQueue.Add({.type = type,
                         .oldDailyQuestData = std::move(oldDailyQuestData),
                         .newDailyQuestData = std::move(newDailyQuestData)});
}

// ---------------------------------------------------------------- banners from above

void NotificationManager::OnStarted() { Start(this, CoProcessNotificationQueue()); }

Co NotificationManager::CoProcessNotificationQueue() {
  bool isDiskFull = false;
  while (true) {
    // `exchange` stores the new answer and returns the last one, so the warning is queued when the
    // disk becomes full and not on every turn. Once there has been room again, the next full disk
    // warns anew.
    const bool wasDiskFull = std::exchange(isDiskFull, Files::IsDiskFull());
    if (isDiskFull && !wasDiskFull) DisplayNotification(gameNotSaved);
    while (!notificationQueue.IsEmpty()) {
      // A copy, because the entry is removed before its banner is shown. Notices added during the
      // waits below join at the end, and this loop still reaches them.
      const Notification next = notificationQueue.First();
      notificationQueue.RemoveAt(0);
      // Started without waiting, so a quest banner, and the chest that may follow it, doesn't hold
      // up the rest of the queue.
      if (next.type == dailyQuestProgress)
        Start(this, CoDisplayDailyQuestProgressNotification(next));
      else
        co_await CoDisplayNotification(next);
    }
    co_await Seconds(1);
  }
}

Co NotificationManager::CoDisplayNotification(Notification notification) {
  co_await PlayerIsInTheGame();
  // Both kinds of achievement notice share one prefab; the other types use the plain one.
  const bool isAchievement =
      notification.type == achievementCompleted || notification.type == achievementSetCompleted;
  const Ref<NotificationMenuController> banner = Create<NotificationMenuController>(
      isAchievement ? AchievementNotificationMenuPrefab : NotificationMenuPrefab);
  if (notification.type == achievementCompleted)
    banner->DisplayAchievement(notification.achievementName);
  else if (notification.type == achievementSetCompleted)
    banner->DisplayAchievementSetComplete(notification.achievementSetName);
  else
    banner->Display(std::to_string(notification.ascensionLevel), notification.type);
  co_await Until([banner] { return !banner || !banner->IsDisplaying; });  // it may go with its scene
  co_await Seconds(betweenBanners);
}

// ---------------------------------------------------------------- quests

Co NotificationManager::CoDisplayDailyQuestProgressNotification(Notification notification) {
  co_await PlayerIsInTheGame();
  // Several quest routines may wait here. Nothing is awaited between this check and setting the
  // flag, so the one that goes on has taken its turn before another looks.
  co_await Until([this] { return !isDisplayingQuestNotification; });
  isDisplayingQuestNotification = true;
  const Ref<DailyQuestProgressItemController> banner =
      Create<DailyQuestProgressItemController>(DailyProgressNotificationMenuPrefab);
  banner->Display(notification.oldDailyQuestData, notification.newDailyQuestData);
  co_await Until([banner] { return !banner || !banner->IsDisplaying; });
  if (notification.newDailyQuestData->questCompleted) {
    // Goes through the queue like any other notice, so it may appear while this routine is busy
    // with the chest.
    DisplayNotification(dailyQuestCompleted);
    co_await CoDailyQuestRewardAnimation();
  }
  co_await Seconds(betweenBanners);
  // Given back after the chest and the pause, so the next quest's banner doesn't rise while this
  // one's reward is being shown.
  isDisplayingQuestNotification = false;
}

// Hands the quest's chest to those who show chests, and waits until all have been shown.
Co NotificationManager::CoDailyQuestRewardAnimation() {
  // Releases one chest for each finished quest, the first that still waits. With two quests
  // finished, the second chest stays back until the second banner has gone. If none waits, nothing
  // is saved.
  for (const Held<PendingChestUnlockData>& chest : Records().pendingChestUnlockData) {
    if (!chest->awaitingNotification || chest->chestSource != ChestManager::ChestSource::DailyQuest) continue;
    // Cleared before the save, so that the saved chest no longer waits for a banner.
    chest->awaitingNotification = false;
    Player().Save();
    break;
  }
  co_await Until([] { return !ChestManager::IsShowingChests(); });
  co_await NextFrame();
  co_await NextFrame();
}
