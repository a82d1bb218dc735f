#pragma once
#include "app/Menu.h"

// The quests of the day. For now it ends at once.
class DailyQuestMenuController : public Menu {
 public:
  void Display(bool showPreviewProgress);  // with what the running game adds to them
  FIELDS(DailyQuestMenuController)
};
