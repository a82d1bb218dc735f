#pragma once
#include "platform/drawing/Sprite.h"
#include "reveals/NotificationManager.h"

class Image;
class Text;

// One banner: it drops in from above, stays for a moment and goes. It locks nothing, and the back key doesn't
// know it. An achievement's picture is grey until the banner has arrived.
class NotificationMenuController : public Component {
 public:
  FIELDS(NotificationMenuController)
  FIELD(Ref<Text>, text);
  FIELD(Ref<Image>, icon, iconLocked);
  FIELD(Ref<SceneObject>, iconUI);
  FIELD(Atlas, NotificationAtlas){"Menu"};
  bool IsDisplaying = false;

  // `level` stands in the texts that have a place for it.
  void Display(const std::string& level, NotificationManager::NotificationType type);
  void DisplayAchievement(AchievementData::AchievementName achievementName);
  void DisplayAchievementSetComplete(AchievementSetData::AchievementSetName achievementSetName);

 private:
  void ShowAchievement(const std::string& title, const std::string& name);
  void Begin();
  Co CoDisplay(bool isGain = true);
};
