#pragma once
#include "app/Menu.h"
#include "platform/base/DateTime.h"
#include "platform/scenes/Template.h"

class CanvasGroup;
class DailyQuestItemController;
class Image;
class Text;
struct DailyQuestData;

// The three quests of the day, and how long they stay. The main menu opens it, and the pause menu of a run:
// then the quests also show what the running game would add. At midnight it closes.
class DailyQuestMenuController : public Menu {
 public:
  FIELDS(DailyQuestMenuController, Menu)
  FIELD(Ref<SceneObject>, content);
  FIELD(Ref<Image>, overlay);
  FIELD(Ref<CanvasGroup>, surroundings);  // all but the rows
  Template DailyQuestItemPrefab{"DailyQuestItem"};
  List<Ref<DailyQuestItemController>> dailyQuestItems;
  FIELD(Ref<Text>, refreshText);
  FIELD(Ref<SceneObject>, rerollButtonAnchor);  // above all rows
  bool showPreviewProgress = false;

  void Display() override;
  void Close() override;
  Co CoSetup();
  Co CoUpdateRefreshTimer();
  Co CoClose();

 protected:
  void OnDayEnded() override;

 private:
  Co CoShowQuests(List<Held<DailyQuestData>> quests);
};
