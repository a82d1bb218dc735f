#include "live/DailyQuestMenuController.h"

DESCRIBE(DailyQuestMenuController)

void DailyQuestMenuController::Display(bool) { Destroy(object); }
