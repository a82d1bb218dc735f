/*
 * Each method appends its type to the one queue, in order of the calls; equal entries are kept,
 * and nothing here takes one out.
 */
#include "app/NotificationManager.h"

#include "playerdata/DailyQuestData.h"

DESCRIBE(NotificationManager)

void NotificationManager::DisplayNotification(NotificationType type) { notificationQueue.Add(type); }
// The name is dropped, so the entry doesn't tell which achievement it stands for.
void NotificationManager::DisplayAchievementNotification(AchievementData::AchievementName,
                                                         NotificationType type) {
  notificationQueue.Add(type);
}
void NotificationManager::DisplayAchievementSetNotification(AchievementSetData::AchievementSetName,
                                                            NotificationType type) {
  notificationQueue.Add(type);
}
// The two states of the quest are not compared or kept.
void NotificationManager::DisplayDailyQuestNotification(Held<DailyQuestData>, Held<DailyQuestData>,
                                                        NotificationType type) {
  notificationQueue.Add(type);
}
