#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/AchievementSetData.h"
#include "playerdata/Gains.h"

class NotificationMenuController;
struct DailyQuestData;

// Tells the player what he has just gained, in whatever scene he is: whoever gives him something queues a
// banner, and one comes after the other. A quest's progress has a line of its own, since its banner rises
// from below and may be followed by a chest. That the phone is too full to save is told here, too.
class NotificationManager : public Manager<NotificationManager> {
 public:
  FIELDS(NotificationManager)
  using NotificationType = Banner;
  struct Notification {
    NotificationType type;
    int ascensionLevel = 0;  // the one that was beaten
    AchievementData::AchievementName achievementName{};
    AchievementSetData::AchievementSetName achievementSetName{};
    Held<DailyQuestData> oldDailyQuestData{}, newDailyQuestData{};
  };

  List<Notification> notificationQueue;
  bool isDisplayingQuestNotification = false;
  FIELD(Template, NotificationMenuPrefab){"NotificationMenu"};
  FIELD(Template, AchievementNotificationMenuPrefab){"AchievementNotificationMenu"};
  FIELD(Template, DailyProgressNotificationMenuPrefab){"DailyQuestProgressItem"};

  void DisplayNotification(NotificationType type);
  void DisplayAchievementNotification(AchievementData::AchievementName achievementName,
                                      NotificationType type);
  void DisplayAchievementSetNotification(AchievementSetData::AchievementSetName achievementSetName,
                                         NotificationType type);
  void DisplayDailyQuestNotification(Held<DailyQuestData> oldDailyQuestData,
                                     Held<DailyQuestData> newDailyQuestData, NotificationType type);

 protected:
  void OnInstanceCreated() override;
  void OnStarted() override;

 private:
  Co CoProcessNotificationQueue();
  Co CoDisplayNotification(Notification notification);
  Co CoDisplayDailyQuestProgressNotification(Notification notification);
  Co CoDailyQuestRewardAnimation();
};
