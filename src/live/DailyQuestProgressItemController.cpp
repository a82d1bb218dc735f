/*
 * Destroys the banner's object as soon as it is displayed, leaving both quests unread.
 */
#include "live/DailyQuestProgressItemController.h"

DESCRIBE(DailyQuestProgressItemController)

void DailyQuestProgressItemController::Display(Held<DailyQuestData>, Held<DailyQuestData>) {
  Destroy(object);
}
