#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/DailyQuestData.h"

// The banner that rises from below and fills a quest's bar after a run. For now it goes at once.
class DailyQuestProgressItemController : public Component {
 public:
  bool IsDisplaying = false;
  void Display(Held<DailyQuestData> oldDailyQuestData, Held<DailyQuestData> newDailyQuestData);
  FIELDS(DailyQuestProgressItemController)
};
