/*
 * Makes one row for each custom card set in the player's unlocks, in their stored order, and then
 * opens the menu.
 */
#include "collection/CustomCardMenuController.h"

#include "collection/CustomCardMenuItemController.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"

DESCRIBE(CustomCardMenuController)

void CustomCardMenuController::Display() {
  for (const Held<CustomCardSetData>& set : Player().unlocks->customCardSets)
    Create<CustomCardMenuItemController>(setRow, scrollUI->content)->Setup(set);
  Open("CustomCardMenu");
}
