/*
 * Offers one queue of notification types and several ways to add to it, by what the caller has to
 * tell. The type always comes from the caller and is never worked out from the other arguments.
 */
#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/AchievementSetData.h"

// Naming the type is enough for the `Held` parameters below; the .cpp includes the full
// definition.
struct DailyQuestData;

// The banners that tell the player what he has just gained, in whatever scene he is. For now they are queued
// and nobody shows them.
class NotificationManager : public Manager<NotificationManager> {
 public:
  ENUM(NotificationType, cardAddedToCollection, itemAddedToCollection, heroUnlocked, dailyQuestUnlocked,
       cardReadyToUnlock, itemReadyToUnlock, chestEventUnlocked, newDifficutlyUnlocked, heroSlotUnlocked,
       heroCustomSwordUnlocked, heroCustomShieldUnlocked, dailyQuestCompleted, achievementSetCompleted,
       achievementCompleted, ascensionLevelCompleted, ascensionCompleted, newGameModeUnlocked,
       newCardArtUnlocked, cardArtSetCompleted, newCardVariantUnlocked, dailyQuestProgress, standardMastered,
       advancedMastered, expertMastered)

  List<NotificationType> notificationQueue;

  // For news that needs nothing but its type.
  void DisplayNotification(NotificationType type);
  // Nothing checks that the type suits the achievement; the caller has to match them.
  void DisplayAchievementNotification(AchievementData::AchievementName achievementName,
                                      NotificationType type);
  void DisplayAchievementSetNotification(AchievementSetData::AchievementSetName achievementSetName,
                                         NotificationType type);
  void DisplayDailyQuestNotification(Held<DailyQuestData> oldDailyQuestData,
                                     Held<DailyQuestData> newDailyQuestData, NotificationType type);
  FIELDS(NotificationManager)
};
