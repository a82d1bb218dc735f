#pragma once
#include "app/Menu.h"
#include "platform/base/DateTime.h"
#include "platform/scenes/Template.h"

class DailyQuestItemController;
class Image;
class Text;
struct DailyQuestData;

// The three quests of the day, and how long they stay. The main menu opens it, and the pause menu of a run:
// then the quests also show what the running game would add. At midnight it closes.
class DailyQuestMenuController : public Menu {
 public:
  Ref<SceneObject> content;
  Ref<Image> overlay;
  Template DailyQuestItemPrefab{"DailyQuestItem"};
  List<Ref<DailyQuestItemController>> dailyQuestItems;
  Ref<Text> refreshText;
  Ref<SceneObject> rerollButtonAnchor;  // above all rows
  bool showPreviewProgress = false;

  void Display() override;
  void Close() override;
  Co CoSetup();
  Co CoUpdateRefreshTimer();
  Co CoClose();
  FIELDS(DailyQuestMenuController)

 protected:
  void OnDayEnded() override;

 private:
  Co CoShowQuests(List<Held<DailyQuestData>> quests);
};
